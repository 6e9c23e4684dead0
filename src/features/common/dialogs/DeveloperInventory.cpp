/*
 * Fills the slots of the developer inventory with rows cloned from a template. UpdateInventory
 * removes the old rows and reads the player's data again; it runs when the dialog starts and after
 * a successful equip or unequip, which reaches the dialog through the shared instance.
 */
#include "features/common/dialogs/DeveloperInventory.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "playerdata/widgets/DataLookup.h"
#include "shell/util/objects/GameUtils.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(VQInventoryItemController)
DESCRIBE_MEMBERS(InventoryDialog_, m_inv_item_slots, m_item_template, m_sell_label, OnSellClick)

static Global<Ref<InventoryDialog_>> instance;

void VQInventoryItemController::SetItem(const std::string&, const std::string& itemTypeID) {
    auto* icon = GetSceneObject().Get<Sprite>();
    if (!icon) return;
    // For another type the icon keeps the sprite it had.
    if (itemTypeID == "1") icon->SetSpriteName("weapon");
    if (itemTypeID == "2") icon->SetSpriteName("hat");
}

void VQInventoryItemController::OnEquipCallback(bool success) {
    if (success && *instance) (*instance)->UpdateInventory();
}

InventoryDialog_* InventoryDialog_::Instance() {
    return instance->Get();
}

void InventoryDialog_::OnCreated() {
    *instance = this;
}

void InventoryDialog_::UpdateInventory() {
    constexpr size_t kMostItems = 20;
    ClearInventory();
    const std::vector<Value> entries = DataLookup::GetLookupData<List>("inventory.items").Items();
    // The smallest of the three limits counts: 30 entries and 12 slots give 12 rows.
    for (size_t i = 0; i < std::min({kMostItems, entries.size(), m_inv_item_slots.size()}); ++i) {
        auto& row = GameUtils::InstantiateEx(*m_item_template, m_inv_item_slots[i].Get());
        // Recorded before the entry is checked, so that ClearInventory also destroys a row that
        // stays blank.
        _inv_obj_list.push_back(&row.GetSceneObject());
        if (!entries[i].As<Table>()) continue;
        for (const auto& [id, type] : *entries[i].As<Table>()) row.SetItem(id, type.ToText());
    }
}

void InventoryDialog_::ClearInventory() {
    // The list is emptied first, so no reference to a destroyed row stays in it.
    for (const auto& row : std::exchange(_inv_obj_list, {})) Destroy(row.Get());
}

void InventoryDialog_::OnSellClick() {
    _isInSellMode = !_isInSellMode;
    m_sell_label->SetColour(_isInSellMode ? Colour{1, 0, 0, 1} : Colour::white);
}

}  // namespace game
