#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace engine {
class Label;
}

namespace game {

/// An item in the inventory dialog for developers.
class VQInventoryItemController : public Component {
    DESCRIBE(VQInventoryItemController, Component)
public:
    /// Only the types "1" and "2" have an icon.
    void SetItem(const std::string& itemID, const std::string& itemTypeID);
    void SetInUse(bool value) { _isInUse = value; }
    bool IsInUse() const { return _isInUse; }
    void OnEquipCallback(bool success);
    void OnUnequipCallback(bool success) { OnEquipCallback(success); }

private:
    bool _isInUse = false;
};

/// For developers: shows the first items of "inventory.items" in the player's data.
class InventoryDialog_ : public Component {
    DESCRIBE(InventoryDialog_, Component)
public:
    std::vector<Ref<SceneObject>> m_inv_item_slots;
    Ref<VQInventoryItemController> m_item_template;
    Ref<Label> m_sell_label;

    /// Null if the dialog doesn't exist.
    static InventoryDialog_* Instance();

    void UpdateInventory();
    void ClearInventory();
    bool IsInSellMode() const { return _isInSellMode; }
    void OnSellClick();

    void OnCreated() override;
    void OnStarted() override { UpdateInventory(); }

private:
    std::vector<Ref<SceneObject>> _inv_obj_list;
    bool _isInSellMode = false;
};

}  // namespace game
