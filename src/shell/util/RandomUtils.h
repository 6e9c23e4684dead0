#pragma once

#include "core/Names.h"

#include <cstdint>
#include <span>
#include <vector>

namespace game::RandomUtils {

/// Draws indices as often as their weights say, in the same time for any number of them.
struct AliasedDistribution {
    /// Each index is as likely to be looked at, and then either kept or exchanged for its alias.
    std::vector<int32_t> aliasedIndices;
    /// How likely it is kept.
    std::vector<float> aliasProbabilities;

    int32_t GetRandomIndex() const;
    /// Whether so many draws come near the weights, up to a share of them all.
    bool DebugTest(std::span<const float> weights, int32_t numTests = 1'000'000, float allowedError = 0.01f) const;
};

/// Throws std::invalid_argument when no weight is above 0.
AliasedDistribution BuildAliasedDistribution(std::span<const float> weights);

}  // namespace game::RandomUtils
