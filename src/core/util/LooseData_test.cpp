/*
 * Checks the loose conversions, the JSON test by first and last character, and the shuffle, mostly
 * with small mixed lists that hold both good and bad entries.
 */
#include "core/util/LooseData.h"

#include <algorithm>
#include <gmock/gmock.h>
#include <numeric>
#include <stdexcept>

namespace QZ {
namespace {

ENUM(Fruit, None, Apple, Pear = 5)

TEST(LooseData, ReadsLooselyTypedData) {
    EXPECT_EQ(Util::FromList({"a", 1, "b", "x"}), (Table{{"a", 1}, {"b", "x"}}));
    EXPECT_THROW(Util::FromList({"a", 1, "b"}), std::invalid_argument);
    EXPECT_THROW(Util::FromList({"a", 1, "a", 2}), std::invalid_argument);
    // 3.0 counts as a whole number, while 4.5 is left out and not rounded. Null and "x" vanish
    // without leaving a zero.
    EXPECT_THAT(Util::GetIntArray({1, "2", nullptr, "x", 3.0, 4.5}), testing::ElementsAre(1, 2, 3));
    EXPECT_THAT(Util::GetFloatArray({1, "2.5", nullptr, "x"}), testing::ElementsAre(1, 2.5f));

    EXPECT_EQ(Util::GetEnumValueFromString<Fruit>("pEAR"), Fruit::Pear);
    EXPECT_EQ(Util::GetEnumValueFromString<Fruit>("plum"), Fruit::None);
}

TEST(LooseData, TellsJsonByItsEnds) {
    EXPECT_TRUE(Util::IsJson(" [1, 2]\n"));
    EXPECT_TRUE(Util::IsJson("{}"));
    for (const char* text : {"", "{]", "1", "{} x"}) EXPECT_FALSE(Util::IsJson(text)) << text;
}

TEST(LooseData, ShufflesInPlace) {
    std::vector<int> items(50);
    std::iota(items.begin(), items.end(), 0);
    const std::vector<int> sorted = items;
    EXPECT_EQ(&Utilities::Shuffle(items), &items);
    // With 50 items, a shuffle that happens to restore the old order is practically impossible.
    EXPECT_NE(items, sorted);
    EXPECT_TRUE(std::ranges::is_permutation(items, sorted));
}

}  // namespace
}  // namespace QZ
