/*
 * Checks that a screen whose template holds little more than data paths still gets a working list
 * and slot. Forty items are cached before the screen is cloned, then the test scrolls to one of
 * them and drags it into the single slot.
 */
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "gamedata/testing/DeliverTables.h"
#include "playerdata/testing/BagTest.h"
#include "playerdata/widgets/lists/InventoryUIListDataLookup.h"
#include "playerdata/widgets/slots/GAMUIBindableItemDataLookup.h"

namespace game {
namespace {

/// A kind of slot that only this screen has.
class WardrobeSlot : public GAMUIBindableItemDataLookup {
    DESCRIBE(WardrobeSlot, GAMUIBindableItemDataLookup)
};
DESCRIBE_MEMBERS(WardrobeSlot)

/// A screen whose template only says what is where in the data.
class Wardrobe : public Component {
    DESCRIBE(Wardrobe, Component)
public:
    Ref<InventoryUIListDataLookup> things;
    Ref<GAMUIBindableItemDataLookup> worn;
};
DESCRIBE_MEMBERS(Wardrobe, things, worn)

class ScaffoldedBagTest : public BagTest {};

// Scrolling must not pick an item up, so nothing is worn after it. The slot found there must also
// be of the screen's own class, not just of the base class.
TEST_F(ScaffoldedBagTest, ScrollsAndLetsItemsBePickedUp) {
    AddAssetFolder(TESTDATA);
    DeliverTables();
    for (int i = 0; i < 40; ++i) {
        data.CacheData("inventory." + ToText(i),
                       Table{{"economy_id", "1001"}, {"system", "Gem"}, {"level", -i}, {"num", i}});
    }
    Clone(*LoadAsset<SceneObject>("Wardrobe"), &root).SetName("page");
    RunFrames(3);
    user.ScrollTo("page/things/SlotsContainer/33");
    EXPECT_EQ(Read("worn"), "missing");
    EXPECT_TRUE(TestUser::Find("page/things/SlotsContainer/33").Get<WardrobeSlot>());

    user.Press("page/things/SlotsContainer/33");
    // The finger rests for 0.4 s, longer than the 0.3 s that a slot asks for before a drag may
    // start.
    user.Wait(0.4f);
    user.MoveTo("page/worn");
    user.Release();
    user.Wait(0.5f);
    EXPECT_EQ(Read("worn"), R"({"gem":"inventory.33"})");
}

}  // namespace
}  // namespace game
