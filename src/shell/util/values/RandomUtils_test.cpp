/*
 * Checks the tables by drawing from them and, for one small case, by their exact contents.
 */
#include "shell/util/values/RandomUtils.h"

#include "engine/testing/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;

class RandomUtilsTest : public SceneTest {};

TEST_F(RandomUtilsTest, DrawsByWeight) {
    // Covers equal weights, where nothing needs an alias, zero weights and a single index.
    const std::vector<std::vector<float>> cases = {{1, 1, 1, 1}, {3, 1}, {0, 5, 0.5f, 20, 2, 0}, {7}};
    for (const auto& weights : cases) {
        const auto distribution = RandomUtils::BuildAliasedDistribution(weights);
        EXPECT_TRUE(distribution.DebugTest(weights, 100'000)) << testing::PrintToString(weights);
    }
    const auto uneven = RandomUtils::BuildAliasedDistribution(std::vector<float>{3, 1});
    // Index 1 is kept half the time and otherwise becomes 0, so 0 is drawn with 0.5 + 0.25 = 0.75.
    EXPECT_THAT(uneven.aliasedIndices, ElementsAre(0, 0));
    EXPECT_THAT(uneven.aliasProbabilities, ElementsAre(1, 0.5f));
    // The true frequency of 0.75 is 0.25 away from the claimed 0.5, far above the allowed 0.01.
    EXPECT_FALSE(uneven.DebugTest(std::vector<float>{1, 1}, 10'000));
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::StartsWith("Test Failed. Allowed error was too great: ")));

    EXPECT_THROW(RandomUtils::BuildAliasedDistribution(std::vector<float>{0, 0}), std::invalid_argument);
    EXPECT_THROW(RandomUtils::BuildAliasedDistribution({}), std::invalid_argument);
}

}  // namespace
}  // namespace game
