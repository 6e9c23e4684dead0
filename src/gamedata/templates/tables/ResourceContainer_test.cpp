/*
 * Checks both directions of ResourceContainer with JSON texts: which entries of a reward list are
 * read, and which list is written from a bundle.
 */
#include "gamedata/templates/tables/ResourceContainer.h"

#include "core/json/JSON.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using QZ::JSON::Parse;
using QZ::JSON::Stringify;

TEST(ResourceContainer, ReadsWhatItKnowsOfARewardList) {
    // The cases cover a lone entry without a list, a repeated currency, a quantity given as text,
    // and unknown or incomplete entries. Items are compared in order, so 1002 has to stay ahead of
    // 1001.
    const std::pair<const char*, ResourceContainer> cases[] = {
        {R"({"type": "res", "data": "gold", "quantity": 300})", {.Gold = 300}},
        {R"([{"type": "res", "data": "hc", "quantity": 50}, {"type": "res", "data": "hc", "quantity": 20}])",
         {.HC = 20}},
        {R"([{"type": "res", "data": "exp", "quantity": "7"}])", {.Exp = 7}},
        {R"([{"type": "gaminventory", "data": 1002, "quantity": 1}, {"type": "gaminventory", "data": 1001, "quantity": 2}])",
         {.Items = {{1002, 1}, {1001, 2}}}},
        {R"([{"type": "gaminventory", "data": 1001, "quantity": 0}, {"type": "gaminventory", "quantity": 3}])", {}},
        {R"([{"type": "res", "data": "diamond", "quantity": 5}, {"type": "hero", "data": 10011, "quantity": 1}, "gold", 3])",
         {}},
        {"[]", {}},
    };
    for (const auto& [list, expected] : cases) EXPECT_EQ(ResourceContainer::Parse(Parse(list)), expected) << list;
    // These give no container at all, whereas the empty list above gives an empty one.
    for (const char* other : {"null", "5", R"("gold")"}) EXPECT_FALSE(ResourceContainer::Parse(Parse(other))) << other;
}

TEST(ResourceContainer, WritesTheListThatItReads) {
    // The vigor of -5 and the count of 0 for item 2002 are there to be dropped.
    const ResourceContainer bundle{.HC = 1000, .Vigor = -5, .Arena_gold = 30, .Items = {{2001, 2}, {2002, 0}}};
    EXPECT_EQ(Stringify(bundle.ToJson()),
              R"([{"type":"res","data":"hc","quantity":1000},{"type":"res","data":"arena-gold","quantity":30},)"
              R"({"type":"gaminventory","data":2001,"quantity":2}])");
    // The result therefore equals the bundle without these two, not the bundle itself.
    EXPECT_EQ(ResourceContainer::Parse(bundle.ToJson()),
              (ResourceContainer{.HC = 1000, .Arena_gold = 30, .Items = {{2001, 2}}}));
}

}  // namespace
}  // namespace game
