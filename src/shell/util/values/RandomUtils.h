#pragma once

#include "core/Names.h"

#include <cstdint>
#include <span>
#include <vector>

namespace game::RandomUtils {

/// Draws random indices by weight, in constant time (the alias method). Nothing uses it yet.
struct AliasedDistribution {
    /// An index is drawn evenly, and then either kept or replaced by its alias.
    std::vector<int32_t> aliasedIndices;
    /// The probability that an index is kept.
    std::vector<float> aliasProbabilities;

    int32_t GetRandomIndex() const;
    /// Draws numTests times; true if each index's frequency is within allowedError of its weight.
    bool DebugTest(std::span<const float> weights, int32_t numTests = 1'000'000, float allowedError = 0.01f) const;
};

/// Throws std::invalid_argument when no weight is above 0.
AliasedDistribution BuildAliasedDistribution(std::span<const float> weights);

}  // namespace game::RandomUtils
