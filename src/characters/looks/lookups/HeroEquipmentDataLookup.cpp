/*
 * Dresses a hero from a table of slots whose values are data paths of inventory items. An update
 * first compares battle ratings, then shows the changed slots, and last binds the item colours.
 * The lobby cycle switches between two moves by name.
 */
#include "characters/looks/lookups/HeroEquipmentDataLookup.h"

#include "characters/looks/lookups/ColorLookups.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(HeroEquipmentDataLookup)

HeroEquipmentDataLookup::HeroEquipmentDataLookup() {
    kLobbyIdleHash = "Lobby.LobbyIdle";
    kLobbyAnimTransitionTime = 0.25f;
}

void HeroEquipmentDataLookup::OnLookupUpdate(const std::string&, const Value& value) {
    const Table* items = value.As<Table>();
    if (!HasStarted() || !items) return;
    const auto battleRating = GetLookupData<float>("heroStats.battleRating");
    // The exchange yields the previous rating, so 100 to 120 sets the flag, and 120 to 120 or less
    // clears it. It must be set before the loop, since ShowSlot leads to OnEquipmentChanged, which
    // reads it.
    playEquipAnim = std::exchange(lastBattleRating, battleRating) < battleRating;
    for (const auto& [slot, item] : *items) {
        if (HasChanged(slot, item)) ShowSlot(slot, item.ToText());
    }
    TakeSnapshot(*items);
    // The map holds inventory paths as ids, which is what the colour lookup needs to build its own
    // paths. It is complete only after the loop.
    GetSceneObject().GetOrAdd<EquipmentColorDataLookup>().RegisterEquipments(preEquipmentDic);
}

void HeroEquipmentDataLookup::UpdateEquipment(const std::string& equipmentType, const std::string& inventoryDataID) {
    // An empty Head slot loads "MaleWarrior_DefaultHead".
    if (inventoryDataID.empty()) return LoadSlot(equipmentType, "", "MaleWarrior_Default" + equipmentType);
    const std::string economyId = GetLookupData<Value>(inventoryDataID + ".economy_id").ToText();
    LoadSlot(equipmentType, inventoryDataID, economyId + "-prefab");
}

void HeroEquipmentDataLookup::OnEquipmentChanged(const std::string& equipmentType, const std::string& preeqp,
                                                 const std::string& nexteqp) {
    if (playEquipAnim && !FirstOnLoad) TransitionToMoveByName(equipmentType + "Changed");
    Super::OnEquipmentChanged(equipmentType, preeqp, nexteqp);
}

void HeroEquipmentDataLookup::TransitionToMove(MoveEditor::Move* theMove) {
    if (!theMove) return;
    PlayLobbyMove(*theMove, "Lobby.");
    // Drawn again for each move, so that every return to the main idle has a new duration.
    DrawIdleTime();
}

void HeroEquipmentDataLookup::StartIdleCycle(MoveController& moves) {
    needToTransitionToIdle = false;
    moves.TransitionTo(CombatantMoveState::kLobby);
    moves.m_lobby_hash = kLobbyIdleHash;
    // Without a fade, the character stands in the main idle at once.
    moves.CrossFade(kLobbyIdleHash, 0, 0, 0);
    DrawIdleTime();
}

void HeroEquipmentDataLookup::PlayNextIdle(MoveController&, bool isInMainIdle) {
    TransitionToMoveByName(isInMainIdle ? "LobbyAlternateIdle" : "LobbyIdle");
}

}  // namespace game
