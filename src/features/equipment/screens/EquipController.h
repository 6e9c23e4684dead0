#pragma once

#include "engine/scene/SceneObject.h"
#include "features/common/items/UIGameItem.h"
#include "playerdata/widgets/DataLookup.h"

namespace game {

/// Selects one of a hero's five slots, and writes the slot and its piece into the player's data. Its third path holds
/// the path of the selected piece.
class EquipController : public DataLookup {
    DESCRIBE(EquipController, DataLookup)
public:
    /// The slots' paths below a position.
    std::vector<std::string> m_EquipDataPaths{"equippedItems.Head", "equippedItems.Armor", "equippedItems.Weapon",
                                              "equippedItems.Brooch", "equippedItems.Medal"};
    std::string m_EquipPosTarget = "NewBB.equippos.target";
    std::string m_EquipTarget;
    /// One for each slot; the selected slot's is shown.
    std::vector<Ref<SceneObject>> marks;

    int CurSelect() const;
    void DefaultPos0Click() { OnPosClick(0); }
    virtual void OnPosClick(int slot);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;
};

/// Shows the item whose path stands at its first path, or nothing.
class EquipSlotView : public DataLookup {
    DESCRIBE(EquipSlotView, DataLookup)
public:
    Ref<UIGameItem> item;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
