#pragma once

#include "engine/scene/SceneObject.h"
#include "features/common/items/UIGameItem.h"
#include "playerdata/widgets/DataLookup.h"

namespace game {

/// Selects one of a hero's five equipment slots, and stores the slot and its piece in the player's data. Its third data
/// path is that of the selected piece's path.
class EquipController : public DataLookup {
    DESCRIBE(EquipController, DataLookup)
public:
    /// The paths of the slots, relative to the hero's position.
    std::vector<std::string> m_EquipDataPaths{"equippedItems.Head", "equippedItems.Armor", "equippedItems.Weapon",
                                              "equippedItems.Brooch", "equippedItems.Medal"};
    std::string m_EquipPosTarget = "NewBB.equippos.target";
    std::string m_EquipTarget;
    /// One object per slot, shown if the slot is selected.
    std::vector<Ref<SceneObject>> marks;

    int CurSelect() const;
    void DefaultPos0Click() { OnPosClick(0); }
    virtual void OnPosClick(int slot);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;
};

/// Shows an item, or nothing if there is none. The value at its first data path is the item's path.
class EquipSlotView : public DataLookup {
    DESCRIBE(EquipSlotView, DataLookup)
public:
    Ref<UIGameItem> item;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
