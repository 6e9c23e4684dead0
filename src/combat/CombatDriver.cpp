/*
 * Keeps the driver that plays the current battle and gives drivers their shared defaults. The free
 * functions at the end look fighters up through the current driver and cope with there being none.
 * Several defaults stand in for calls that a driver's protocol doesn't use: they return an empty
 * list, log an error or call back at once. StopCombatants ends the states, routines and effects of
 * the fighters on the stage.
 */
#include "combat/CombatDriver.h"

#include "characters/moves/effects/FXHelper.h"
#include "combat/events/ReactionEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/states/CombatActionState.h"
#include "combat/states/CombatEventState.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "shell/boot/GameStateManager.h"

namespace game {

DESCRIBE_MEMBERS(CombatDriver)

static Global<Ref<CombatDriver>> current;

CombatDriver* CombatDriver::Current() {
    return current->Get();
}

void CombatDriver::MakeCurrent() {
    *current = this;
}

bool CombatDriver::IsInCombatView() const {
    return GameStateManager::IsInCombatView();
}

void CombatDriver::ForEach(const CombatantCallbackVoid& callback) const {
    // GetCombatants returns the list by value, so the loop doesn't depend on the driver's own
    // container.
    for (Combatant* fighter : GetCombatants()) callback(*fighter);
}

void CombatDriver::ForEachWhile(const CombatantCallbackBool& callback) const {
    for (Combatant* fighter : GetCombatants()) {
        if (!callback(*fighter)) return;
    }
}

std::vector<CombatDamageSyncData> CombatDriver::GetDamageDataList(int, const CombatantIndex&, const CombatantIndex&,
                                                                  int32_t) {
    return {};
}

// False tells the caller that the record hasn't been used, so it can be offered again when the
// fighter exists.
bool CombatDriver::StartEffect(const CombatDamageSyncData& damage) {
    Combatant* target = GetCombatant(damage.TargetIndex);
    if (!target) {
        QZ::Debug::LogError("StartEffect: target not found, waiting for create {0}", damage.TargetIndex.ToString());
        return false;
    }
    const auto reaction = std::make_shared<ReactionEffectEvent>();
    reaction->Sender = damage.SourceIndex;
    reaction->Target = damage.TargetIndex;
    reaction->Damage = reaction->Show = damage.Damage;
    reaction->IsCritical = damage.IsCrit;
    target->StartEffect(reaction);
    return true;
}

// Takes its data by value: a coroutine in an override may go on after the caller's arguments are
// gone.
Task CombatDriver::AddCombatantAsync(CombatantData data, CombatantAttributes) {
    QZ::Debug::LogError("{0} can't add fighters to a running battle; {1} is left out", GetName(),
                        data.Index.ToString());
    co_return;
}

void CombatDriver::PlaySkillCinematic(const std::string&, const std::string&, const Delegate<void()>& onClose) {
    // Without a close-up there is nothing to wait for, so the caller goes on at once.
    onClose();
}

void CombatDriver::StopCombatants() {
    // Stopping an event state may start an action state on any fighter, so all of those come first.
    for (Combatant* fighter : GetCombatants()) {
        if (const auto state = fighter->EventState) {
            state->Stop();
            fighter->EndRevive();
            fighter->EndExile();
        }
        fighter->RemoveLoopImpactFX();
        fighter->StopRoutines();
    }
    for (Combatant* fighter : GetCombatants()) {
        if (const auto state = fighter->ActionState) state->Stop();
        fighter->GetFXHelper().StopAll(true);
    }
}

// Null in three cases: no index, no current driver, or no fighter at that index.
Combatant* FindCombatant(const std::optional<CombatantIndex>& index) {
    return index && *current ? (*current)->GetCombatant(*index) : nullptr;
}

// Fighters that aren't found are skipped, so the result can be shorter than the input: of three
// indices with the second missing, two fighters come back, and positions no longer match.
std::vector<Combatant*> FindCombatants(const std::vector<CombatantIndex>& indices) {
    std::vector<Combatant*> fighters;
    for (const CombatantIndex& index : indices) {
        if (Combatant* fighter = FindCombatant(index)) fighters.push_back(fighter);
    }
    return fighters;
}

std::vector<Combatant*> GetAllCombatants() {
    return *current ? (*current)->GetCombatants() : std::vector<Combatant*>();
}

}  // namespace game
