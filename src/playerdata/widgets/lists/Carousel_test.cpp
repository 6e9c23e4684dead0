/*
 * Tests a row that wraps round, its selection by finger, and the luckstone row set up by the same
 * fixture. The tests scroll, drag or merge data, then check the slots' positions or what the list
 * has written back to the player's data.
 */
#include "playerdata/testing/BagTest.h"
#include "playerdata/widgets/lists/EnchantLuckstoneUIListDataLookup.h"

namespace game {
namespace {

class CarouselTest : public BagTest {
protected:
    using Slot = UIBindableItemDataLookup;

    /// Three slots wide.
    template <class T>
    T& MakeRow(int columns) {
        T& list = MakeBag<Slot, T>();
        // The view is 320 wide around x = 10, so it spans -150 to 170 and the slots at -100, 10
        // and 120 lie inside.
        list.SlotsContainerUIPanel().SetBaseClipRegion({{10, 250}, {320, 100}});
        list.PageSettings[0].Size = {float(columns), 1};
        list.SelectionDataID = "selected";
        return list;
    }
    static std::vector<float> PlacesOf(const UIListDataLookup& list) {
        std::vector<float> places;
        for (const auto& slot : list.Slots()) places.push_back(slot->GetSceneObject().GetLocalPosition().x);
        return places;
    }
};

TEST_F(CarouselTest, WhatLeavesTheViewComesInOnTheOtherSide) {
    auto& list = MakeRow<UICarouselDataLookup>(4);
    RunFrames(2);
    EXPECT_THAT(PlacesOf(list), testing::ElementsAre(-100, 10, 120, 230));
    list.SetScrollAmount(list.ScrollAmount() - 70);
    // Columns are 110 apart, so a whole turn of four is 440: the first slot moves from -100 to
    // 340.
    EXPECT_THAT(PlacesOf(list), testing::ElementsAre(340, 10, 120, 230));
    list.SetScrollAmount(list.ScrollAmount() + 150);
    EXPECT_THAT(PlacesOf(list), testing::ElementsAre(-100, 10, 120, 230));
    list.SetScrollAmount(list.ScrollAmount() + 40);
    // This time the last slot moves, from 230 to 230 - 440 = -210.
    EXPECT_THAT(PlacesOf(list), testing::ElementsAre(-100, 10, 120, -210));
    // The row keeps its scroll position when it is activated again.
    list.GetSceneObject().SetActive(false);
    list.GetSceneObject().SetActive(true);
    EXPECT_THAT(PlacesOf(list), testing::ElementsAre(-100, 10, 120, -210));
}

TEST_F(CarouselTest, TellsWhichSlotTheFingerHasSelected) {
    MakeRow<UICarouselDataLookup>(4).ItemTemplates.AA->IsDraggable = false;
    RunFrames(2);
    user.Drag("bag/slots/1", {-60, 0});
    EXPECT_EQ(Read("selected"), R"({"itemKey":"sword","index":1})");
}

TEST_F(CarouselTest, StartsWithTheFirstLuckstoneThatThePlayerHas) {
    Merge(R"({
        "luckStone": [{"localization": "ID_LUCK1", "sell_gold": 10}, {"sell_gold": 20}],
        "inventory": {
            "7": {"economy_id": "luck2", "inventory_id": "7", "num": 3},
            "8": {"economy_id": "luck2", "inventory_id": "8", "num": "4"},
            "9": {"economy_id": "luck0", "inventory_id": "9", "num": 1}
        }
    })");
    auto& list = MakeRow<EnchantLuckstoneUIListDataLookup>(1);
    list.PageSettings[0].DataID = "enchant.luckstoneTypes";
    list.MaxLevel = 3;
    list.LuckstoneEconomyId = "luck";
    RunFrames(30);
    // The list widens the one column to MaxLevel + 1, for the levels 0 to 3.
    EXPECT_EQ(Shown(list), "0 1 2 3");
    // Level 0 stays a placeholder with no count, even though the player has an item with the id
    // luck0.
    EXPECT_EQ(Read("enchant.luckstoneTypes.0"),
              R"({"economy_id":"luck0_UI","inventory_id":"","num":"0","system":"LuckStonePlaceHolder",)"
              R"("localization":"","sellGold":""})");
    // The two stacks are added up, 3 + 4 = 7, the inventory id is that of the last one, and the
    // price is from the second entry of luckStone.
    EXPECT_EQ(Read("enchant.luckstoneTypes.2"),
              R"({"economy_id":"luck2_UI","inventory_id":"8","num":"7","system":"LuckStone",)"
              R"("localization":"","sellGold":"20"})");
    // Level 1 has no stones, so the view centres on level 2.
    const Panel& panel = list.SlotsContainerUIPanel();
    EXPECT_NEAR(panel.GetFinalClipRegion().centre.x, list.Slots()[2]->GetSceneObject().GetLocalPosition().x, 1);
}

}  // namespace
}  // namespace game
