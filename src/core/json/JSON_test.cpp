/*
 * Checks how containers of game code are written as JSON, how the list helpers treat none and
 * unfitting items, and how flags combine.
 */
#include "core/json/JSON.h"

#include "core/json/ArrayUtils.h"
#include "core/json/Flag.h"

#include <deque>
#include <gmock/gmock.h>
#include <map>

namespace QZ {
namespace {

using testing::ElementsAre;

ENUM(eSlot, Head = 1, Hand = 2, Foot = 4)

TEST(JSON, WritesContainersOfGameCode) {
    // As a key an enumeration member is written by its name, but as a value by its number, as the
    // deque below shows.
    const std::map<eSlot, std::vector<int>> bySlot = {{eSlot::Head, {1, 2}}, {eSlot::Foot, {}}};
    EXPECT_EQ(JSON::Stringify(bySlot), R"({"Head":[1,2],"Foot":[]})");
    EXPECT_EQ(JSON::Stringify(std::map<int, bool>{{7, true}}), R"({"7":true})");
    EXPECT_EQ(JSON::Stringify(std::deque<eSlot>{eSlot::Hand}), "[2]");
    EXPECT_EQ(JSON::Stringify("text"), "\"text\"");
}

TEST(ArrayUtils, MapsJoinsAndConverts) {
    const List list{1, Value(), "x"};
    // Join and Map leave out the none in the middle, whereas ToList throws for an item that is no
    // int.
    EXPECT_EQ(ArrayUtils::Join(list, ','), "1,x");
    EXPECT_THAT(ArrayUtils::Map(list, [](const Value& item) { return item; }), ElementsAre(Value(1), Value("x")));
    EXPECT_THAT(ArrayUtils::ToList<int>(List{1, 2}), ElementsAre(1, 2));
    EXPECT_THAT(ArrayUtils::ToList<int>(5), ElementsAre());
    EXPECT_THROW(ArrayUtils::ToList<int>(list), std::bad_cast);
}

TEST(Flag, SetsAndTestsBits) {
    const auto both = Flag::Set(eSlot::Head, eSlot::Foot);
    EXPECT_EQ(both, eSlot(5));
    // 5 and 6 share just the bit 4, which is enough.
    EXPECT_TRUE(Flag::IsSet(both, eSlot(6)));
    EXPECT_FALSE(Flag::IsSet(both, eSlot::Hand));
    eSlot slots = eSlot(7);
    EXPECT_EQ(Flag::Set(&slots, eSlot::Hand, false), eSlot(5));
    EXPECT_EQ(slots, eSlot(5));
}

}  // namespace
}  // namespace QZ
