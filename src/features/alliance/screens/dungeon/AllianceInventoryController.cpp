/*
 * Shows the alliance's items, lets the player choose one and draws a prize in a lottery for it.
 * Replies to requests arrive through the shared inventory data, which triggers ShowInventory; the
 * cells then find the screen among their parents to learn whether they are selected. A draw sends
 * the type and id of the selected item to the server, and its reply opens the wheel with the prize
 * already fixed.
 */
#include "features/alliance/screens/dungeon/AllianceInventoryController.h"

#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/AllianceDungeon.h"
#include "features/alliance/screens/dungeon/AllianceLotteryUI.h"
#include "gamedata/Messages.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceInventoryCell, Slot, SelectedGo, OnCellClick)
DESCRIBE_MEMBERS(AllianceInventoryRow, cellCtrls)
DESCRIBE_MEMBERS(AllianceInventoryScroll)
DESCRIBE_MEMBERS(AllianceInventoryController, LotteryCostLabel, CountdownLabel, LotteryBtn, ItemScroll, OnLotteryClick)

static constexpr int32_t kNoDrawLeft = 902225;

/// Shows the prize on a lottery wheel, together with random items of the inventory.
static void ShowWheel(const Value& reply, const std::vector<ShowItemData>& inventory) {
    const ShowItemData prize{Dot::String("alliance.lotteryInfo.type", reply, ""),
                             Dot::String("alliance.lotteryInfo.data", reply, ""), 1};
    // Without a complete prize in the reply there is nothing for the wheel to stop at, so it isn't
    // opened.
    if (prize.type.empty() || prize.id.empty()) return;
    // The prize's place is random, and the other seven slots get random items, which may repeat or
    // equal the prize. The inventory must not be empty here; OnLotteryClick makes sure of that.
    const int prizeSlot = GetRandom().Range(0, AllianceLotteryUI::GRID_NUM);
    List slots;
    for (int slot = 0; slot < AllianceLotteryUI::GRID_NUM; ++slot) {
        const ShowItemData& decoy = inventory[GetRandom().Range(0, static_cast<int>(inventory.size()))];
        slots.Add(Value::Of(slot == prizeSlot ? prize : decoy));
    }
    OpenView("AllianceLotteryUI", Table{{"itemDatas", slots}, {"gotIndex", prizeSlot}});
}

void AllianceInventoryCell::Fill(const ShowItemData& item) {
    SetShown(Slot, true);
    Slot->SetItemData(item);
    const auto* screen = GetSceneObject().GetInParents<AllianceInventoryController>();
    SelectedGo->SetActive(screen && screen->GetSelectedIndex() == DataIndex);
}

void AllianceInventoryCell::Clean() {
    SetShown(Slot, false);
    SelectedGo->SetActive(false);
}

void AllianceInventoryCell::OnCellClick() {
    if (auto* screen = GetSceneObject().GetInParents<AllianceInventoryController>()) screen->Select(DataIndex);
}

Task AllianceInventoryController::OnAddToStack() {
    // Listens before it sends the request, so that the reply finds its listener.
    whileOpen.Add(AllianceDungeon::inventoryDataId, this, &AllianceInventoryController::ShowInventory);
    RequestInventory();
    co_await Super::OnAddToStack();
}

void AllianceInventoryController::RequestInventory() {
    const auto onReply = [this](bool success) {
        if (!success) Close();
    };
    Dungeon().GetInventoryInfo({this, onReply});
}

Task AllianceInventoryController::IntervalReq() {
    while (true) {
        co_await Seconds(10);
        RequestInventory();
    }
}

void AllianceInventoryController::OnFrame() {
    const TimeSpan wait = TimeSpan::FromSeconds(Time::After(Dungeon().InventoryInfo->NextFreeTs));
    // For example, 3725 seconds are shown as 01:02:05.
    CountdownLabel->SetText(Format("{0:00}:{1:00}:{2:00}", wait.Hours(), wait.Minutes(), wait.Seconds()));
    // A negative cost means that no draw is possible and is displayed as 0.
    LotteryCostLabel->SetText(std::max(GetCost(), 0));
}

void AllianceInventoryController::ShowInventory() {
    const auto& items = Dungeon().InventoryInfo->ItemDatas;
    // An index from the previous list may mean a different item now. It must be reset before the
    // list is filled, because the cells compare their index with it in Fill.
    selectedIndex = 0;
    ItemScroll->SetItemDatas(items);
    LotteryBtn->SetClickable(!items.empty());
}

int32_t AllianceInventoryController::GetCost() const {
    const AllianceInventoryInfo& inventory = *Dungeon().InventoryInfo;
    return inventory.NextFreeTs <= Time::Now() ? 0 : inventory.Cost;
}

void AllianceInventoryController::Select(int index) {
    const auto& items = Dungeon().InventoryInfo->ItemDatas;
    if (index < 0 || index >= std::ssize(items)) return;
    if (index == selectedIndex) UIShowItem::PopToolTip(items[index]);
    selectedIndex = index;
    // Fills the cells again, which moves the highlight to the new selection.
    ItemScroll->SetItemDatas(items);
}

void AllianceInventoryController::OnLotteryClick() {
    // A copy, because the inventory may change before the server replies. The callback keeps it
    // for the wheel's other slots and doesn't need this screen to be open.
    const std::vector<ShowItemData> items = Dungeon().InventoryInfo->ItemDatas;
    if (GetCost() < 0) return ShowMessage(kNoDrawLeft);
    // The comparison also stops a draw from an empty inventory, where the selected index is 0.
    if (selectedIndex >= std::ssize(items) || !CheckDiamonds(GetCost())) return;
    const ShowItemData& wish = items[selectedIndex];
    Dungeon().Lottery(wish.type, wish.id, [items](const Value& reply) { ShowWheel(reply, items); });
}

}  // namespace game
