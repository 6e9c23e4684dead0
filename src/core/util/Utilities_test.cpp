/*
 * Checks colours from good and bad text, and that a shuffle keeps the items and their container.
 */
#include "core/util/Utilities.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <numeric>
#include <stdexcept>

namespace QZ {
namespace {

TEST(Utilities, ReadsColoursFromTheirFirstSixDigits) {
    const Colour orange{1, 128 / 255.0f, 0, 1};
    for (const char* hex : {"FF8000", "ff8000", "ff8000cc"}) EXPECT_EQ(Utilities::HexToColor(hex), orange);
    // The "#" counts as one of the six characters, so "#ff800" is what gets parsed.
    for (const char* hex : {"", "ff80", "#ff8000"}) EXPECT_THROW(Utilities::HexToColor(hex), std::invalid_argument);
}

TEST(Utilities, ShufflesInPlace) {
    std::vector<int> items(50);
    std::iota(items.begin(), items.end(), 0);
    const std::vector<int> sorted = items;
    EXPECT_EQ(&Utilities::Shuffle(items), &items);
    // A shuffle may give back the old order, but 50 items have 50! orders.
    EXPECT_NE(items, sorted);
    EXPECT_TRUE(std::ranges::is_permutation(items, sorted));
}

}  // namespace
}  // namespace QZ
