/*
 * Opens the tooltips as screens for the tours, and tests what UITooltipManager records, what it
 * compares and how a tooltip closes. The tests open a tooltip, wait for its screen and then read
 * the "tooltip" record, the labels or the state of objects. Since the manager refuses calls while
 * a tooltip is open, a test that shows several has to close each before the next.
 */
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "features/common/items/UIShowItem.h"
#include "features/tooltips/GenericItemController.h"
#include "features/tooltips/UIToolTipPanelController.h"
#include "features/tooltips/UITooltipManager.h"
#include "features/tooltips/ZVResToolTipController.h"
#include "gamedata/PlayerData.h"
#include "playerdata/widgets/TooltipHooks.h"
#include "shell/events/EventManager.h"
#include "shell/events/InventoryEvents.h"
#include "ui/framework/widgets/UIResourceComponent.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

UITooltipManager& Tooltips() {
    return *UITooltipManager::Instance();
}

// A missing key gives "", so expecting "" means that nothing was recorded.
std::string Record(const std::string& key) {
    return Dot::String("tooltip." + key, GetPlayerData(), "");
}

// Rings 91 and 92 are worn and 93 is spare. The location "bag_items" is what makes 93 a candidate
// for a comparison, and Ring0 and Ring1 hold the paths of the worn ones.
void WearTwoRings() {
    const auto ring = [](const char* id, const char* location) {
        return Table{{"economy_id", id}, {"system", "Equipment"}, {"equipment_type", "Ring"}, {"location", location}};
    };
    DataLookupsCache::Instance().CacheData(
        Table{{"inventory", Table{{"91", ring("50041", "equipment")},
                                  {"92", ring("50042", "equipment")},
                                  {"93", ring("50043", "bag_items")}}},
              {"equippedItems", Table{{"Ring0", "inventory.91"}, {"Ring1", "inventory.92"}}}});
}

class TooltipTest : public GameTest {
protected:
    // Going back removes the screen from the stack, which makes the panel call HideTooltip; until
    // then the manager refuses the next tooltip. The wait leaves time for that.
    void CloseTooltip() {
        UIStack::Instance()->BackStack();
        user.Wait(0.2f);
    }
};

}  // namespace

TOUR(GenericTooltip) {
    UIShowItem::PopToolTip({"gaminventory", "1004"});
}
TOUR(EquipmentTooltip) {
    Tooltips().DisplayTooltip("inventory.63");
}
TOUR(EquipmentTooltipDouble) {
    Tooltips().DisplayTooltip("inventory.43");
}
// Needs two worn rings, because the "triple" context stands for two worn pieces.
TOUR(EquipmentTooltipTriple) {
    WearTwoRings();
    Tooltips().DisplayTooltip("inventory.93");
}
TOUR(ResTooltip) {
    Tooltips().DisplayResSrcTooltip("alliance-donate", "Res", "default", {0.3f, 0.5f, 0}, ePressTipAnchorType::RightUp);
}
TOUR(ZVResToolTipUI) {
    UIShowItem::PopToolTip({"res", "gold"});
}
// The amount shown is the 5 given here, because this view uses the item's count.
TOUR(SimpleCommonTooltipView) {
    UIShowItem::PopToolTip({"ans", "1", 5});
}
TOUR(WingItemView) {
    UIShowItem::PopToolTip({"wing", "1"});
}

// A ring is compared by the slots' own paths, but a piece with a single slot by the path that its
// slot holds, here inventory.61. That piece is worn, so it is not compared with anything itself.
TEST_F(TooltipTest, ComparesSpareEquipmentWithWhatIsWornInItsSlot) {
    WearTwoRings();
    const struct {
        const char *item, *context, *compare, *compare2;
    } cases[] = {
        {"inventory.93", "triple", "equippedItems.Ring0", "equippedItems.Ring1"},
        {"inventory.43", "double", "inventory.61", ""},
        {"inventory.47", "default", "", ""},
        {"inventory.61", "default", "", ""},
    };
    for (const auto& expected : cases) {
        Tooltips().DisplayTooltip(expected.item);
        user.Wait(0.2f);
        EXPECT_EQ(Record("context"), expected.context) << expected.item;
        EXPECT_EQ(Record("compare"), expected.compare) << expected.item;
        EXPECT_EQ(Record("compare_2"), expected.compare2) << expected.item;
        CloseTooltip();
    }
}

TEST_F(TooltipTest, ComparesWithTheHeroWhomTheBagDresses) {
    // Selecting pos1 makes the manager look in buddyinventory.pos1.equippedItems instead of the
    // top level. Item 43, which gets "double" when compared with the lead hero's weapon, therefore
    // gets "default" here.
    DataLookupsCache::Instance().CacheData("buddyinventory.target", "buddyinventory.pos1");
    Tooltips().DisplayTooltip("inventory.43");
    user.Wait(0.2f);
    EXPECT_EQ(Record("context"), "default") << "he has no weapon, although the lead hero has";
    CloseTooltip();

    Tooltips().DisplayTooltip("inventory.44");
    user.Wait(0.2f);
    EXPECT_EQ(Record("compare"), "inventory.64");
    EXPECT_EQ(user.Find("Target/Attributes").Get<Label>()->GetText(), "Defence +30");
    CloseTooltip();

    Tooltips().DisplayTooltip("inventory.63");
    user.Wait(0.2f);
    EXPECT_EQ(user.Find("Target/Attributes").Get<Label>()->GetText(), "Health +315") << "enchanted once";
}

TEST_F(TooltipTest, ShowsOneAtATimeAndForgetsItWhenItCloses) {
    std::vector<eLoadType> loads;
    EventManager::AddListener<OnLoadClick>({&ui, [&](const OnLoadClick& event) { loads.push_back(event.m_LoadType); }});
    DataLookupsCache::Instance().CacheData("next_upgrade_id", "50013");
    Tooltips().DisplayTooltip("equippedItems.Weapon");
    // Refused, because the first tooltip is open. The target is inventory.61 since the weapon slot
    // holds that path, which DisplayTooltip follows.
    Tooltips().DisplayTooltipSrc("1001", "Generic");
    EXPECT_EQ(Record("target"), "inventory.61");

    user.Wait(0.2f);
    user.Click("whileWorn/OnLoadClick");
    user.Wait(0.2f);
    // The button raises Load, and the panel raises Default once it is off the stack.
    EXPECT_THAT(loads, ElementsAre(eLoadType::Load, eLoadType::Default));
    EXPECT_FALSE(GetPlayerData()["tooltip"]);
    EXPECT_FALSE(GetPlayerData()["next_upgrade_id"]);

    // Neither of these two calls opens a panel: the first finds no item, the second no library
    // entry. They must not block the third one.
    Tooltips().DisplayTooltip("inventory.nothing");
    Tooltips().DisplayTooltipSrc("1001", "Unknown");
    Tooltips().DisplayTooltipSrc("1001", "Generic");
    user.Wait(0.2f);
    EXPECT_EQ(GenericItemController::Instance()->m_NumLabel->GetText(), "Owned: 42");
}

TEST_F(TooltipTest, AResourceInAScreenTellsWhereItComesFrom) {
    GetTooltipHooks().showSources("arena-gold", {0.3f, 0.5f, 0});
    user.Wait(0.2f);
    EXPECT_EQ(Record("target"), "arena-gold");
}

TEST_F(TooltipTest, SourcesLeadAwayOnlyWhileTheyAreOpen) {
    DeliverTables("Shop", R"({"shop": [{"id": 1, "level_limit": 99}]})");
    Tooltips().DisplayTooltip("inventory.1");
    user.Wait(0.2f);
    const SceneObject& sources = *GenericItemController::Instance()->DropItemsRoot;
    EXPECT_FALSE(sources.FindPath("0/Locked")->IsActive());
    EXPECT_TRUE(sources.FindPath("1/Locked")->IsActive());
    EXPECT_FALSE(sources.FindPath("2")->IsActive());

    GenericItemController::GotoDrop({DropType::Scene, "1", "first"});
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("is no number")));
    GenericItemController::Instance()->OnGoto(0);
    EXPECT_TRUE(GlobalMenuManager::Instance()->HasMenuCreator("ZVChapterView"));
    EXPECT_FALSE(GenericItemController::Instance()->GetSceneObject().Get<UIController>()->IsOpen());
}

TEST_F(TooltipTest, ACurrencysBubbleStaysOnTheScreen) {
    // A point near the top left corner, where the bubble could leave the screen. Its corner 1 is
    // expected at a height of 0.85, which is 0.1 below the requested 0.95.
    const Vec2 topLeft = UIRoot::ToPixels({-0.55f, 0.95f, 0});
    auto& tooltip =
        Open<ZVResToolTipController>("ZVResToolTipUI", Table{{"id", "hc"}, {"screenPos", Value::Of(topLeft)}});
    user.Wait(0.2f);
    EXPECT_EQ(tooltip.HaveNumLabel->GetText(), "You have 300");
    const auto corners = tooltip.bubble->Get<Widget>()->GetWorldCorners();
    EXPECT_GT(UIRoot::ToPixels(corners[0]).x, 0);
    EXPECT_NEAR(corners[1].y, 0.85f, 0.01f);
}

}  // namespace game
