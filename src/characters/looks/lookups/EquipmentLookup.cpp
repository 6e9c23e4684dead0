/*
 * Holds what the equipment lookups share: finding changed slots, playing their sounds and timing
 * the lobby idles. A derived class passes the entries that differ from the snapshot to ShowSlot
 * and then takes a new snapshot. ShowSlot calls the derived UpdateEquipment, which comes back
 * through LoadSlot to play the sound and load the asset. Separately, OnFrame follows the animator
 * and asks the derived class for the next idle shortly before the current one ends.
 */
#include "characters/looks/lookups/EquipmentLookup.h"

#include "characters/looks/AvatarComponent.h"
#include "characters/moves/Move.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "shell/audio/CorvaneAudio.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(EquipmentLookup, kLobbyAnimTransitionTime, randomIdleTriggerTimeMin, randomIdleTriggerTimeMax,
                 needToTransitionToIdle)

static bool IsShownSlot(std::string_view slot) {
    return std::ranges::count(EquipmentLookup::VALID_EQUIPMENT_SLOTS, slot) > 0;
}

void EquipmentLookup::OnEnabled() {
    FirstOnLoad = true;
    // With an empty snapshot, every entry of the next update counts as changed. preEquipmentDic
    // stays, since the body still wears those items.
    cachedEquippedItems.clear();
}

bool EquipmentLookup::HasChanged(const std::string& key, const Value& value) const {
    const auto found = cachedEquippedItems.find(key);
    // A key that isn't in the snapshot counts as changed even if its value is empty, so that an
    // empty slot gets its default part.
    return found == cachedEquippedItems.end() || found->second != value.ToText();
}

void EquipmentLookup::TakeSnapshot(const Table& items) {
    cachedEquippedItems.clear();
    for (const auto& [key, value] : items) cachedEquippedItems[key] = value.ToText();
    // Sounds are allowed from here on, so call this only after the slots of an update have been
    // shown.
    FirstOnLoad = false;
}

void EquipmentLookup::ShowSlot(const std::string& slot, const std::string& id) {
    if (!IsShownSlot(slot)) return;
    UpdateEquipment(slot, id);
    // Must follow UpdateEquipment, because LoadSlot reads the previous id from this map to tell an
    // equip from a swap.
    preEquipmentDic[slot] = id;
}

void EquipmentLookup::LoadSlot(const std::string& slot, const std::string& id, const std::string& assetName) {
    const auto shown = preEquipmentDic.find(slot);
    OnEquipmentChanged(slot, shown == preEquipmentDic.end() ? "" : shown->second, id);
    if (auto* avatar = GetSceneObject().Get<AvatarComponent>()) avatar->LoadEquipment(slot, assetName);
}

void EquipmentLookup::OnEquipmentChanged(const std::string& equipmentType, const std::string& preeqp,
                                         const std::string& nexteqp) {
    if (FirstOnLoad || preeqp == nexteqp || !IsShownSlot(equipmentType)) return;
    const std::string group = equipmentType == "Armor" ? "Body" : equipmentType;
    // The ids differ here, so at most one is empty. Armor going from no item to an item posts
    // "UI/Inventory/Body/Equip".
    const char* change = preeqp.empty() ? "Equip" : nexteqp.empty() ? "Unequip" : "Swap";
    CorvaneAudio::PostEvent("UI/Inventory/" + group + "/" + change, true, &GetSceneObject());
}

MoveController* EquipmentLookup::moveController() const {
    auto* moves = GetSceneObject().Get<MoveController>();
    if (moves) moves->Initialize();
    return moves;
}

void EquipmentLookup::TransitionToMoveByName(std::string_view moveName) {
    if (const MoveController* moves = moveController()) TransitionToMove(moves->GetMoveIfExists(moveName));
}

void EquipmentLookup::PlayLobbyMove(MoveEditor::Move& move, const std::string& stateGroup) {
    MoveController* moves = moveController();
    if (!moves) return;
    moves->TransitionTo(CombatantMoveState::kLobby);
    moves->m_lobby_hash = stateGroup + move.GetName();
    moves->SetMove(move);
    // The fade is passed as a fraction of the move: 0.25 seconds into a move of 2 seconds gives
    // 0.125. A move without length gets 0, which avoids a division by zero.
    moves->CrossFade(moves->m_lobby_hash, move.Length() > 0 ? kLobbyAnimTransitionTime / move.Length() : 0, 0, 0);
}

void EquipmentLookup::DrawIdleTime() {
    randomIdleTriggerTime = GetRandom().Range(randomIdleTriggerTimeMin, randomIdleTriggerTimeMax);
}

void EquipmentLookup::OnFrame() {
    MoveController* moves = moveController();
    if (!moves) return;
    // The derived class clears the flag once it has started the cycle; until then this is tried
    // again in each frame.
    if (needToTransitionToIdle) return StartIdleCycle(*moves);
    if (moves->CurrentState() != CombatantMoveState::kLobby || moves->InTransition(0) || moves->InTransition(1)) return;
    // Until the animator has started a move, its time is still that of the previous one.
    if (!moves->IsShowingCurrentState() || !moves->CurrentMove()) return;

    const AnimatorState state = moves->GetCurrentStateInfo();
    const float length = moves->CurrentMove()->Length();
    const bool isInMainIdle = state.path == kLobbyIdleHash;
    const float endTime = isInMainIdle ? randomIdleTriggerTime : length;
    // The next idle starts early by the length of the fade. With a drawn time of 6 seconds and a
    // fade of 0.25, the main idle is left at 5.75 seconds. Other moves are left that much before
    // their own end.
    if (state.normalizedTime * length + kLobbyAnimTransitionTime >= endTime) PlayNextIdle(*moves, isInMainIdle);
}

}  // namespace game
