/*
 * Builds and samples tables for weighted random draws. Building pairs each index whose share is
 * below the mean with one above it, which becomes its alias. A draw then needs just two random
 * numbers, however many weights there are.
 */
#include "shell/util/values/RandomUtils.h"

#include "core/runtime/Debug.h"
#include "engine/base/maths/Random.h"

#include <cmath>
#include <numeric>
#include <stdexcept>

namespace game::RandomUtils {

AliasedDistribution BuildAliasedDistribution(std::span<const float> weights) {
    const float sum = std::accumulate(weights.begin(), weights.end(), 0.0f);
    // The negation also catches a NaN sum; an empty list has the sum 0.
    if (!(sum > 0)) throw std::invalid_argument("no weight is above 0");
    std::vector<int32_t> aliases(weights.size());
    // Scaled to a mean of 1. The surplus of large shares fills up the small ones.
    std::vector<float> shares;
    std::vector<int32_t> small, large;
    for (const float weight : weights) {
        const auto index = static_cast<int32_t>(shares.size());
        // Weights {3, 1} have the sum 4 and become shares of 1.5 and 0.5.
        shares.push_back(weight * static_cast<float>(weights.size()) / sum);
        if (shares.back() < 1) small.push_back(index);
        // A share of exactly 1 goes into neither list: its index is always kept, so its alias is
        // never used.
        if (shares.back() > 1) large.push_back(index);
    }
    while (!small.empty() && !large.empty()) {
        const int32_t filled = small.back();
        const int32_t giver = large.back();
        small.pop_back();
        aliases[filled] = giver;
        // The giver covers what the filled index lacks. With shares 1.5 and 0.5 it keeps 1.5 - 0.5
        // = 1.
        shares[giver] -= 1 - shares[filled];
        // A giver that drops below 1 needs filling itself.
        if (shares[giver] < 1) {
            large.pop_back();
            small.push_back(giver);
        }
    }
    return {std::move(aliases), std::move(shares)};
}

int32_t AliasedDistribution::GetRandomIndex() const {
    const float chance = GetRandom().Range(0.0f, 1.0f);
    const int32_t index = GetRandom().Range(0, static_cast<int32_t>(aliasedIndices.size()));
    return aliasProbabilities[index] >= chance ? index : aliasedIndices[index];
}

// The weights must be those the table was built from, or at least as many. Stops at the first
// index that is too far off.
bool AliasedDistribution::DebugTest(std::span<const float> weights, int32_t numTests, float allowedError) const {
    std::vector<int32_t> counts(aliasedIndices.size());
    for (int32_t i = 0; i < numTests; ++i) ++counts[GetRandomIndex()];
    const float sum = std::accumulate(weights.begin(), weights.end(), 0.0f);
    for (size_t i = 0; i < counts.size(); ++i) {
        const float error = std::abs(weights[i] / sum - static_cast<float>(counts[i]) / static_cast<float>(numTests));
        if (error <= allowedError) continue;
        QZ::Debug::LogError("Test Failed. Allowed error was too great: {0}", error);
        return false;
    }
    return true;
}

}  // namespace game::RandomUtils
