/*
 * Fills the bag screens for items and spirits, and lets the player sell by dropping something on
 * the trash slot. When its inventory changes, a screen is rebuilt: the base class removes the old
 * entries, the list is sorted, and a BagItem is cloned and filled for each entry that has a model.
 * Each BagItem carries its own sell action, which runs only after the player has accepted the
 * question.
 */
#include "dungeon/screens/BagScreens.h"

#include "content/texts/Localizer.h"
#include "dungeon/hud/modal/UIModalModel.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/EquipmentModel.h"
#include "dungeon/items/ItemModel.h"
#include "dungeon/items/SpiritModel.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/screens/InventoryComparers.h"
#include "dungeon/screens/ItemTooltip.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "shell/util/text/StringUtils.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(BagItem, frame, icon, level)
DESCRIBE_MEMBERS(ManageItemsUI)
DESCRIBE_MEMBERS(ManageSpiritsUI)

void BagItem::OnDragDropRelease(SceneObject* surface) {
    // The surface may be a child of the slot, so the slot is searched for among its parents.
    const auto* slot = surface ? surface->GetInParents<EquipSlotController>() : nullptr;
    const auto* occupant = slot ? slot->GetSceneObject().GetBelow<BagItem>() : nullptr;
    // An item dropped back on its own slot finds itself there, which doesn't count as taken.
    const bool isTaken = occupant && occupant != this;
    // Without a drop target, the item returns to its slot.
    Super::OnDragDropRelease(isTaken ? nullptr : surface);
    // Uses the slot found above and not the surface passed to the base class, so the question also
    // appears if the trash slot has an occupant.
    if (slot && slot->_slotType == eEquipSLotType::Trash) AskToSell();
}

void BagItem::AskToSell() const {
    UIModalModel model;
    model.textBody = QZ::Localizer::Format("ID_DUNGEON_SELL", name, sellValue);
    model.buttons = {{eModalButtons::Accept, QZ::Localizer::GetString("ID_DUNGEON_YES")},
                     {eModalButtons::Decline, QZ::Localizer::GetString("ID_DUNGEON_NO")}};
    // The action is copied, since a rebuild of the bag can destroy this BagItem while the question
    // is still open.
    model.action = [onSell = onSell](eModalButtons pressed) {
        // Either button closes the question. This comes before the sale, so that whatever the sale
        // shows isn't closed instead.
        UIStack::Instance()->BackStack();
        if (pressed == eModalButtons::Accept) onSell();
    };
    model.CreateAndShow();
}

void BagItem::Show(const std::string& displayName, int itemLevel, int value) {
    name = StringUtils::GetLocalized(displayName);
    level->SetText(itemLevel);
    sellValue = value;
    // Overwrites the earlier text, so extra lines must be appended after this call.
    details = QZ::Localizer::Format("ID_DUNGEON_ITEM_LEVEL", itemLevel) + "\n" +
              QZ::Localizer::Format("ID_DUNGEON_ITEM_WORTH", value);
}

void BagItem::OnClick() {
    ItemTooltip::Open(GetSceneObject(), name, details);
}

// Items

void ManageItemsUI::OnCreated() {
    // The component is needed before the base class's OnCreated, which creates as many slots as
    // _emptySlotNum says.
    GetInventoryComponent();
    if (_inventoryComponent) {
        _emptySlotNum = _inventoryComponent->MaxItems();
        _inventoryComponent->ItemInventoryChangedEvent.Add(this, &ManageItemsUI::UpdateInventory);
    }
    Super::OnCreated();
}

void ManageItemsUI::UpdateInventory() {
    Super::UpdateInventory();
    if (!_inventoryComponent) return;
    const eGender gender = CharacterManager::Instance().GetCurrentGender();
    ItemList items = _inventoryComponent->GetItemInventory();
    // Stable, so that items which compare as equal keep their order between rebuilds.
    std::ranges::stable_sort(items, InventoryComparer{_itemSortType});
    for (const auto& item : items) {
        const ItemModel* model = item ? item->Model() : nullptr;
        // A skipped entry leaves no gap, since AddBagItem goes by the number of items shown so
        // far.
        if (!model) continue;
        BagItem& shown = AddBagItem();
        shown.frame->SetSpriteName(std::string(item->RarityFrameName()));
        if (model->itemArt) shown.icon->SetSpriteName(model->itemArt->GetIconNameForGender(gender));
        shown.Show(model->displayName, item->Level(), item->SellValue());
        for (const std::string& affix : item->GetAffixDescriptions()) shown.details += "\n" + affix;
        // The lambda holds the item itself and not its place in the list, which sorting and later
        // changes would shift.
        shown.onSell = {this, [this, item] { _inventoryComponent->SellItems({item}); }};
    }
    // Comes after the loop, since it also sets scrolling and dragging by the number of items
    // shown.
    ShowCount(_inventoryComponent->GetItemInventoryCount(), _inventoryComponent->MaxItems());
}

void ManageItemsUI::BuyEmptySlots() {
    if (!_inventoryComponent) return;
    _inventoryComponent->BuyItemSlots({this, [this](auto code, int slots, int) { OnSlotsBought(code, slots); }});
}

// Spirits

void ManageSpiritsUI::OnCreated() {
    GetInventoryComponent();
    if (_inventoryComponent) {
        // Has to be set before the base class creates the slots below.
        _emptySlotNum = _inventoryComponent->MaxSpirits();
        _inventoryComponent->SpiritInventoryChangedEvent.Add(this, &ManageSpiritsUI::UpdateInventory);
    }
    Super::OnCreated();
}

// Works like the items' version, but sets no frame sprite and adds no lines to the tooltip.
void ManageSpiritsUI::UpdateInventory() {
    Super::UpdateInventory();
    if (!_inventoryComponent) return;
    SpiritList spirits = _inventoryComponent->GetSpiritInventory();
    std::ranges::stable_sort(spirits, SpiritComparer{_spiritSortType});
    for (const auto& spirit : spirits) {
        const SpiritModel* model = spirit ? spirit->Model() : nullptr;
        if (!model) continue;
        BagItem& shown = AddBagItem();
        shown.icon->SetSpriteName(model->IconPath());
        shown.Show(model->displayName, spirit->Level, spirit->SellValue());
        shown.onSell = {this, [this, spirit] { _inventoryComponent->SellSpirits({spirit}); }};
    }
    ShowCount(_inventoryComponent->SpiritCount(), _inventoryComponent->MaxSpirits());
}

void ManageSpiritsUI::BuyEmptySlots() {
    // Without a component there is nothing to buy from, and the button does nothing.
    if (!_inventoryComponent) return;
    _inventoryComponent->BuySpiritSlots({this, [this](auto code, int slots, int) { OnSlotsBought(code, slots); }});
}

}  // namespace game
