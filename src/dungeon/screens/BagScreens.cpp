#include "dungeon/screens/BagScreens.h"

#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/EquipmentModel.h"
#include "dungeon/items/ItemModel.h"
#include "dungeon/items/SpiritModel.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/screens/InventoryComparers.h"
#include "engine/base/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(BagItem, frame, icon, level)
DESCRIBE_MEMBERS(ManageItemsUI)
DESCRIBE_MEMBERS(ManageSpiritsUI)

void BagItem::OnDragDropRelease(SceneObject* surface) {
    Super::OnDragDropRelease(surface);
    const auto* slot = surface ? surface->GetInParents<EquipSlotController>() : nullptr;
    if (slot && slot->_slotType == eEquipSLotType::Trash) onSell();
}

// Items

void ManageItemsUI::OnCreated() {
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
    std::ranges::stable_sort(items, InventoryComparer{_itemSortType});
    for (const auto& item : items) {
        const ItemModel* model = item ? item->Model() : nullptr;
        if (!model) continue;
        BagItem& shown = AddBagItem();
        shown.frame->SetSpriteName(std::string(item->RarityFrameName()));
        if (model->itemArt) shown.icon->SetSpriteName(model->itemArt->GetIconNameForGender(gender));
        shown.level->SetText(item->Level());
        shown.onSell = {this, [this, item] {
                            ShowSellConfirmation(item->SellValue(),
                                                 {this, [this, item] { _inventoryComponent->SellItems({item}); }});
                        }};
    }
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
        _emptySlotNum = _inventoryComponent->MaxSpirits();
        _inventoryComponent->SpiritInventoryChangedEvent.Add(this, &ManageSpiritsUI::UpdateInventory);
    }
    Super::OnCreated();
}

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
        shown.level->SetText(spirit->Level);
        shown.onSell = {this, [this, spirit] {
                            ShowSellConfirmation(spirit->SellValue(), {this, [this, spirit] {
                                                                           _inventoryComponent->SellSpirits({spirit});
                                                                       }});
                        }};
    }
    ShowCount(_inventoryComponent->SpiritCount(), _inventoryComponent->MaxSpirits());
}

void ManageSpiritsUI::BuyEmptySlots() {
    if (!_inventoryComponent) return;
    _inventoryComponent->BuySpiritSlots({this, [this](auto code, int slots, int) { OnSlotsBought(code, slots); }});
}

}  // namespace game
