#pragma once

#include "characters/looks/lookups/EquipmentLookup.h"

namespace game {

/// Shows a hero's equipped items in their colours, and plays a move when a change has raised the battle rating.
class HeroEquipmentDataLookup : public EquipmentLookup {
    DESCRIBE(HeroEquipmentDataLookup, EquipmentLookup)
public:
    HeroEquipmentDataLookup();

    /// Binds the equipment of the hero at this path.
    void SetDataId_Prefix(const std::string& prefix) { RegisterDataID(prefix + ".EquipItem"); }

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void UpdateEquipment(const std::string& equipmentType, const std::string& inventoryDataID) override;
    void OnEquipmentChanged(const std::string& equipmentType, const std::string& preeqp,
                            const std::string& nexteqp) override;
    void TransitionToMove(MoveEditor::Move* theMove) override;

private:
    void StartIdleCycle(MoveController& moves) override;
    void PlayNextIdle(MoveController& moves, bool isInMainIdle) override;

    bool playEquipAnim = false;
    float lastBattleRating = 0;
};

}  // namespace game
