/*
 * Runs the sell mode of a data-bound bag, from the switch to the request. The mode is one flag
 * shared by the handler and all slots: SetSellMode pushes it to the listed slots, and a slot reads
 * it again when its data changes. A click on a sellable slot stores the item's path and id in the
 * lookup cache and opens the popup, whose buttons then send the sell or recycle request. The slots
 * also record whether their item is worn or in the bag.
 */
#include "features/inventory/equipment/EquipmentViewSellItemHandler.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/placement/Grid.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

DESCRIBE_MEMBERS(EquipmentViewUIBindableItem, SellIcon, UnlockNoticeLabel)
DESCRIBE_MEMBERS(EquipmentViewSellItemHandler, ItemsList, SellPopup, RecycleButton, RecycledItems, ButtonsGrid,
                 sellSwitch, sellRequest, recycleRequest, sounds, OnSellToggleValueChange, OpenSellPopup,
                 CloseSellPopup, OnSellClick, OnRecycleClick)

static Global<bool> isSellMode(Lifetime::Account);

// The check avoids writing to the bare path ".location" when a slot has no item.
static void SetLocation(const std::string& item, const char* location) {
    if (!item.empty()) DataLookupsCache::Instance().CacheData(item + ".location", location);
}

void EquipmentViewUIBindableItem::OnStarted() {
    SetSellModeEnabled(false);
    Super::OnStarted();
}

void EquipmentViewUIBindableItem::SetSellModeEnabled(bool value) {
    // The request for sell mode is reduced to what the item allows, so SellModeEnabled also tells
    // a click handler that the item can be sold.
    sellModeEnabled = value && IsSellable();
    if (SellIcon) SellIcon->SetActive(sellModeEnabled);
}

bool EquipmentViewUIBindableItem::IsSellable() const {
    // What a hero wears must be taken off first.
    return !IsSelectionSlot && !ShowEmpty() && GetLookupData<bool>(FinalDataID() + ".sellable");
}

void EquipmentViewUIBindableItem::OnLookupUpdate(const std::string& dataID, const Value& value) {
    // The slot may now hold a different item, so sellability is worked out again from the shared
    // flag.
    if (!FinalDataID().empty()) SetSellModeEnabled(*isSellMode);
    Super::OnLookupUpdate(dataID, value);
}

UIBindableItemDataLookup* EquipmentViewUIBindableItem::DoSelection(const std::string& selectionDataID,
                                                                   bool predictDestinationOnly) {
    // A mere prediction of the destination must not change the player's data.
    if (!predictDestinationOnly) SetLocation(DefaultDataID(), "equipment");
    return Super::DoSelection(selectionDataID, predictDestinationOnly);
}

UIBindableItemDataLookup* EquipmentViewUIBindableItem::ClearSelection(bool predictDestinationOnly,
                                                                      bool clearCachedData) {
    // Here the item's path is the value stored at this slot's path, not the path itself as in
    // DoSelection. It is read before the base class clears the selection.
    if (!predictDestinationOnly) SetLocation(GetDefaultLookupData<std::string>(), "bag_items");
    return Super::ClearSelection(predictDestinationOnly, clearCachedData);
}

void EquipmentViewUIBindableItem::Clear() {
    Super::Clear();
    SetSellModeEnabled(false);
    if (UnlockNoticeLabel) UnlockNoticeLabel->SetActive(false);
}

void EquipmentViewUIBindableItem::ShowUnlockNotice() {
    if (UnlockNoticeLabel) UnlockNoticeLabel->SetActive(true);
}

bool EquipmentViewSellItemHandler::SellModeEnabled() {
    return *isSellMode;
}

void EquipmentViewSellItemHandler::OnStarted() {
    Super::OnStarted();
    ItemsList->OnItemUserInteraction.Add(this, &EquipmentViewSellItemHandler::OnItemUserInteraction);
    // Both requests get the same listeners, so a successful recycling plays the sell sound too.
    for (const auto& request : {sellRequest, recycleRequest}) {
        request->onResponse.Add(sounds.Get(), &EquipmentViewSoundHandler::OnSellFinished);
        request->onResponse.Add(this, [](auto& response) { eResponseCodeUIExtensions::CheckAndShowModal(response); });
    }
}

void EquipmentViewSellItemHandler::SetSellMode(bool isOn) {
    *isSellMode = isOn;
    // Double clicks and dragging are off during sell mode, so that a click only picks an item to
    // sell. OnDisabled ends the mode, which turns them on again.
    GetItemSlotState().isDoubleClickEnabled = !isOn;
    GetItemSlotState().isDragDropEnabled = !isOn;
    // OnSellToggleValueChange flips the mode instead of reading the switch, so a change event from
    // here that reached it would undo the new mode.
    if (sellSwitch) sellSwitch->SetValue(isOn, false);
    // The shared state and the switch are already updated at this point, so the mode changes even
    // without a list.
    if (!ItemsList) return;
    for (const auto& slot : ItemsList->Slots()) {
        auto* item = dynamic_cast<EquipmentViewUIBindableItem*>(slot.Get());
        if (!item) continue;
        item->SetSellModeEnabled(isOn);
        item->TooltipEnabled = !isOn;
    }
}

void EquipmentViewSellItemHandler::OnItemUserInteraction(UIBindableItemDataLookup& slot,
                                                         const UIUserInteractionEventArgs& interaction) {
    if (interaction.InteractionType != InteractionTypeValue::CLICK || !*isSellMode) return;
    const auto* item = dynamic_cast<EquipmentViewUIBindableItem*>(&slot);
    const std::string path = slot.DefaultDataID();
    if (!item || !item->SellModeEnabled() || path.empty()) return;
    auto& data = DataLookupsCache::Instance();
    data.CacheData(DefaultDataID(), path);
    // Needs a second path in dataIDList. The id is wrapped in a list with a single element,
    // replacing that of an earlier click.
    data.CacheData(dataIDList.at(1), List{GetLookupData<Value>(path + ".inventory_id")});
    // Without recycle data the button is hidden, and the list below is set to empty, which removes
    // the pieces of the previous item.
    RecycleButton->SetActive(bool(GetLookupData<Value>(path + ".recycle")));
    std::vector<ShowItemData> recycled;
    for (const auto& [id, count] : GetLookupData<Table>(path + ".recycle"))
        recycled.push_back({UIGameItem::TYPE_GAMINVENTORY, id, QZ::Dot::Double("", count, 0)});
    RecycledItems->SetItems(recycled);
    OpenSellPopup();
}

void EquipmentViewSellItemHandler::OpenSellPopup() {
    ButtonsGrid->SetEnabled(true);
    // RecycleButton may have just been shown or hidden, so the buttons need a new layout each
    // time.
    ButtonsGrid->RepositionLater();
    SellPopup->SetActive(true);
}

void EquipmentViewSellItemHandler::Send(UIServerRequest& request) {
    CloseSellPopup();
    // While an earlier request is waiting, a second click only closes the popup, so the same item
    // isn't sent twice.
    if (!request.IsWaiting()) request.SendWith({});
}

}  // namespace game
