#pragma once

#include "characters/moves/MoveController.h"
#include "playerdata/widgets/DataLookup.h"

#include <array>
#include <map>

namespace game {

/// Base of the components that show a character's equipped items as its partitions. In a lobby, the character also
/// alternates between its main idle and others.
class EquipmentLookup : public DataLookup {
    DESCRIBE(EquipmentLookup, DataLookup)
public:
    static constexpr std::array<std::string_view, 3> VALID_EQUIPMENT_SLOTS{"Armor", "Weapon", "Head"};

    /// The seconds of a cross-fade between lobby moves.
    float kLobbyAnimTransitionTime = 0;
    /// The main idle lasts a random number of seconds between these.
    float randomIdleTriggerTimeMin = 5;
    float randomIdleTriggerTimeMax = 8;
    /// Set it to begin the lobby idles in the next frame.
    bool needToTransitionToIdle = false;
    /// The first update after enabling plays no sounds.
    bool FirstOnLoad = true;

    /// Plays the sound for a slot's change; an empty id stands for no item.
    virtual void OnEquipmentChanged(const std::string& equipmentType, const std::string& preeqp,
                                    const std::string& nexteqp);
    /// Plays a move in the lobby state; null does nothing.
    virtual void TransitionToMove(MoveEditor::Move* theMove) = 0;
    void TransitionToMoveByName(std::string_view moveName);

    void OnEnabled() override;
    void OnFrame() override;

protected:
    EquipmentLookup() = default;

    /// Shows an item in a slot, or the slot's default for an empty id.
    virtual void UpdateEquipment(const std::string& equipmentType, const std::string& id) = 0;
    virtual void StartIdleCycle(MoveController& moves) = 0;
    virtual void PlayNextIdle(MoveController& moves, bool isInMainIdle) = 0;

    /// True if the entry differs from the snapshot.
    bool HasChanged(const std::string& key, const Value& value) const;
    void TakeSnapshot(const Table& items);
    /// Calls UpdateEquipment for a slot that characters show, and records the id.
    void ShowSlot(const std::string& slot, const std::string& id);
    void LoadSlot(const std::string& slot, const std::string& id, const std::string& assetName);
    /// Plays a move as the animator state of its name in a group: "Lobby.".
    void PlayLobbyMove(MoveEditor::Move& move, const std::string& stateGroup);
    void DrawIdleTime();
    /// Null when the character has none.
    MoveController* moveController() const;

    /// The last received entries, as text.
    std::map<std::string, std::string> cachedEquippedItems;
    /// The id that each slot shows.
    std::map<std::string, std::string> preEquipmentDic;
    /// The animator state of the main idle.
    AnimatorHash kLobbyIdleHash;

private:
    float randomIdleTriggerTime = -1;
};

}  // namespace game
