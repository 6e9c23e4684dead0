/*
 * Feeds the component gold, a price, owned astrals and a maximum, and reads the state of the
 * button on the same object.
 */
#include "playerdata/widgets/AstralPageBuyButton.h"

#include "engine/testing/SceneTest.h"
#include "engine/ui/controls/Button.h"

namespace game {
namespace {

using AstralPageBuyButtonTest = SceneTest;

TEST_F(AstralPageBuyButtonTest, NeedsGoldAndRoom) {
    SceneObject& object = SceneObject::Create("buy");
    const auto& button = object.Add<Button>();
    object.Add<AstralPageBuyButton>().dataIDList = {"player.gold"};
    // The price is 100 and 2 astrals are owned: 99 is one short, 100 is just enough, and 101 fails
    // because a maximum of 2 leaves no room.
    const struct {
        int gold, most;
        bool isClickable;
    } cases[] = {{99, 3, false}, {100, 3, true}, {101, 2, false}};
    for (const auto& each : cases) {
        const Table rules{{"astralItemPrice", 100}, {"maxNumOwnedAstralItems", each.most}};
        DataLookupsCache::Instance().CacheData(
            Table{{"gameManifest", Table{{"astrals", rules}}},
                  {"player", Table{{"gold", each.gold}, {"astrals", List{"sun", "moon"}}}}});
        RunFrames(1);
        EXPECT_EQ(button.IsClickable(), each.isClickable) << each.gold;
    }
}

}  // namespace
}  // namespace game
