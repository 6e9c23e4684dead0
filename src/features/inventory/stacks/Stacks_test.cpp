/*
 * Drives the sale and use screens with simulated input and checks their labels, requests, floating
 * texts and the player's data. Each test opens a screen with a sample stack, triggers a request,
 * and runs frames until a label, the dialog or the closed screen shows that the reply was handled.
 */
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/GameItemUtil.h"
#include "features/inventory/stacks/ItemSellController.h"
#include "features/inventory/stacks/ItemUseController.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

namespace game {

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Six items at a price of 20. This id has the "inventory." prefix and the one below doesn't, so
// the tests cover both forms.
const GenericItemInfo kStones{"inventory.2", "1002", 6, 20};
const GenericItemInfo kChests{"16", "1052", 5, 0, "Holds iron and silver ore."};

class StacksTest : public GameTest {};

}  // namespace

TOUR(GenericSellView) {
    Open("GenericSellView", Value::Of(kStones));
}
TOUR(GenericUseView) {
    Open("GenericUseView", Value::Of(kChests));
}

TEST_F(StacksTest, ASaleBooksTheAmountThatWasSent) {
    auto& view = Open<ItemSellController>("GenericSellView", Value::Of(kStones));
    EXPECT_FALSE(view.m_ReduceBtn->IsClickable());
    user.Click("m_AddBtn");
    view.OnSell();
    // Raises the choice from 2 to 6 after the request for 2 was made. BookSent must still subtract
    // 2.
    view.OnMaxClick();
    // 6 - 2 leaves 4, and the choice is back at 1. The gold checked below is 2 × 20 = 40.
    RunFramesUntil([&] { return view.m_SellNumLabel->GetText() == "1/4"; });
    const auto request = game.TakeRequests().at(0);
    EXPECT_EQ(request.path, "/gaminventory/sellItem");
    EXPECT_EQ(request.data["inventoryId"].ToText(), "2");
    EXPECT_EQ(request.data["num"].ToText(), "2");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Received 40 gold"));

    // The reply called IgnoreSecondTap, so the next taps must wait until it has run out.
    user.Wait(0.6f);
    user.Click("m_MaxBtn");
    user.Click("m_SellBtn");
    // The choice stays at 1 even though nothing is left.
    RunFramesUntil([&] { return view.m_SellNumLabel->GetText() == "1/0"; });
    EXPECT_FALSE(view.m_SellBtn->IsClickable());
    EXPECT_EQ(GameItemUtil::GetInventoryItemNum(1002), 0);
}

TEST_F(StacksTest, SoldItemsLeaveTheBagEvenIfTheServerDoesntSendIt) {
    // An empty reply doesn't contain the stack, so the screen itself must update the player's
    // data.
    game.Answer("/gaminventory/sellItem", Table());
    auto& view = Open<ItemSellController>("GenericSellView", Value::Of(kStones));
    // The first pass sells 1 of 6 and writes the new num. The click on m_MaxBtn then chooses all
    // 5, so the second pass empties the entry.
    for (const int left : {5, 0}) {
        user.Click("m_SellBtn");
        RunFramesUntil([&] { return view.m_SellNumLabel->GetText() == "1/" + ToText(left); });
        EXPECT_EQ(GameItemUtil::GetInventoryItemNum(1002), left);
        user.Wait(0.6f);
        user.Click("m_MaxBtn");
    }
}

TEST_F(StacksTest, UsingAnnouncesOnlyGainsAndClosesWithTheLastItem) {
    // Covers a used-up stack with an empty entry, an item that rises, one whose amount of 1 is no
    // gain, hero shards and a currency.
    game.Answer("/gaminventory/useItem",
                {{"inventory", Table{{"16", {}},
                                     {"1", Table{{"inventory_id", "1"}, {"economy_id", "1001"}, {"num", 45}}},
                                     {"2", Table{{"inventory_id", "2"}, {"economy_id", "1002"}, {"num", 1}}}}},
                 {"heroStats", Table{{"102", Table{{"id", 102}, {"character_id", 15012}, {"shard", 30}}}}},
                 {"res", Table{{"gold", Table{{"v", 13000}}}}}});
    auto& view = Open<ItemUseController>("GenericUseView", Value::Of(kChests));
    user.Click("mMaxBtn");
    user.Click("mUseBtn");
    // All 5 were used, so held reaches 0 and the screen closes itself.
    RunFramesUntil([&] { return !view.IsOpen(); });
    // The order is fixed by TakeReply: first the inventory, then the shards, and the currency
    // after the reply is stored. The item with an amount of 1 must not appear.
    EXPECT_THAT(TakeFloatingTexts(),
                ElementsAre(HasSubstr("Iron[-] × 3"), HasSubstr("Toran Shard[-] × 30"), HasSubstr("Gold[-] × 500")));
    EXPECT_EQ(GameItemUtil::GetInventoryItemNum(1052), 0);
}

TEST_F(StacksTest, ARefusedUseSaysWhyAndKeepsTheStack) {
    // Opens the use screen with the stack from the sale tests, whose use is refused.
    auto& view = Open<ItemUseController>("GenericUseView", Value::Of(kStones));
    user.Click("mUseBtn");
    RunFramesUntil([&] { return stack.GetDialog().IsOpen(); });
    EXPECT_EQ(stack.GetDialog().Option()->body, "The item can't be used");
    // TakeReply returned false, so BookSent didn't run and all 6 remain.
    EXPECT_EQ(view.mNumLabel->GetText(), "Owned: 6");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre());
}

}  // namespace game
