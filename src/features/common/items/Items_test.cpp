/*
 * Tests the item widgets, item labels and the campaign rating against loaded layouts and player
 * data. The timed tests let the user object advance the interface until a callback or a moment
 * arrives, then check the widgets.
 */
#include "core/json/Dot.h"
#include "engine/assets/Resources.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/GameItemUtil.h"
#include "features/common/dialogs/CampaignRatingDialog.h"
#include "features/common/items/ItemUILabelDataLookup.h"
#include "features/common/items/UIDynamicShowItem.h"
#include "features/common/rewards/RewardItemController.h"
#include "gamedata/PlayerData.h"
#include "ui/testing/GameTest.h"

namespace game {

namespace {

class ItemsTest : public GameTest {
protected:
    template <class T>
    T& Make(const std::string& layout) {
        // The copy is placed under the test's interface. The layout must have a T on its root
        // object, since the result of Get is dereferenced.
        return *Clone(*LoadAsset<SceneObject>("Views/common/" + layout), &ui.GetSceneObject()).Get<T>();
    }
};

}  // namespace

TEST_F(ItemsTest, SlotsAndAwardMessagesDifferInSomeLooks) {
    using namespace GameItemUtil;
    EXPECT_EQ(GetIconNameLvl("1", "hero"), (IconNameLvl{"hero", "Icon_Mira", "Mira", "2"}));
    EXPECT_EQ(GetIconNameLvl("10012", "heroshard"), (IconNameLvl{"heroshard", "Icon_Toran_Main", "Toran Shard", "0"}));
    EXPECT_EQ(GetIconNameLvl("x", "an"), (IconNameLvl{"an", "", "", "1"}));
    // The two functions differ in lvl for the same item: "3" here and "1" in the coloured form.
    EXPECT_EQ(GetIconNameLvl("cash", "res").lvl, "3");
    EXPECT_EQ(GetIconNameLvlWithColor("cash", "res").lvl, "1");
    EXPECT_EQ(GetIconNameLvl("1", "ans").lvl, "3");
    EXPECT_EQ(GetIconNameLvlWithColor("1", "ans").name, "[81F732]Fox Shard[-]");
    EXPECT_EQ(GetItemAlreadyHave("50011", "gaminventory"), 0);
    // Millions are cut off, not rounded: 2.5 million is "2M".
    EXPECT_EQ(RewardItemController::FormatQuantity(2'500'000), "2M");
}

TEST_F(ItemsTest, AGridRevealsItsItemsInTurnAndAReusedSlotLosesItsStars) {
    auto& grid = Make<UIDynamicShowItem>("ItemGrid");
    bool isFinished = false;
    grid.OnShowFinished = [&] { isFinished = true; };
    grid.ShowItems({{"hero", "15013", 1}, {"res", "gold", 5}});
    // Items appear after one and two intervals of the layout, so this moment must lie between
    // them. Changing the layout's m_DeltaTime can break the two checks below.
    user.Wait(0.45f);
    UIShowItem& first = *grid.Items()[0];
    EXPECT_TRUE(first.m_ItemContainer->IsActive());
    EXPECT_FALSE(grid.Items()[1]->m_ItemContainer->IsActive());
    user.WaitUntil([&] { return isFinished; });

    EXPECT_TRUE(first.m_Effects[2]->IsActive());
    // The same slot is filled again, as in a list that reuses its cells; the hero's effect must
    // not remain on the gold.
    first.SetItemData({"res", "gold", 5});
    EXPECT_FALSE(first.m_Effects[2]->IsActive());
}

TEST_F(ItemsTest, AnItemLabelIsEmptyOnlyIfItsLastPlaceIsMissing) {
    auto& label = SceneObject::Create("label").Add<ItemUILabelDataLookup>();
    label.dataIDList = {"inventory.1.economy_id"};
    label.m_LocalDataPath = {"AllItems.{0}.name"};
    // Only place 0 has a path. "{0}/{1}" ends with the missing place and gives nothing, while
    // "{1}/{0}" ends with a known one and keeps the slash.
    for (const auto& [pattern, text] : {std::pair{"", "Iron"}, {"{0}/{1}", ""}, {"{1}/{0}", "/Iron"}}) {
        label.TextTemplate = pattern;
        label.SeedLabel();
        EXPECT_EQ(label.LabelText(), text) << pattern;
    }
}

TEST_F(ItemsTest, TheRatingPlaysToItsEnd) {
    // Campaign rank 1 leads to the wooden chest expected below. Rank 7 is outside the documented
    // ranks and must not stop the sequence.
    DataLookupsCache::Instance().CacheData("campaignRating.rating", Table{{"campaign", 1}, {"taken", 7}});
    auto& dialog = Make<CampaignRatingDialog>("CampaignRating");
    bool isOver = false;
    dialog.onShownAnimCompleted = [&] { isOver = true; };
    user.WaitUntil([&] { return isOver; });
    EXPECT_EQ(dialog.m_RewardLabel->GetText(), "Reward: Wooden Chest!");
}

}  // namespace game
