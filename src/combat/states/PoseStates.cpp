/*
 * Holds a fighter in its standing poses and decides when it must leave them. The ready pose is the
 * hub: its Start sends a dead fighter to the death state and one with a pending launch to the
 * launch pose. The idle, entry and launch poses replace that Start but inherit Update, so they too
 * notice a death and bring back a hidden health bar. The victory dance is not a ready pose and
 * does neither.
 */
#include "combat/states/PoseStates.h"

#include "characters/moves/effects/FXHelper.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/bars/HealthBar2D.h"
#include "combat/states/DeathStates.h"
#include "core/runtime/Debug.h"
#include "shell/events/EventManager.h"

namespace game {

using enum CombatantMoveState;

/// States pass through the ready pose on their way to another, which must not flash the bar.
constexpr float kHealthBarDelay = 0.1f;

// Call it after Init, which resets the flag. Returning the state lets the call be chained.
ReadyActionState& ReadyActionState::SetAutoCrossFade(bool auto_cross_fade) {
    ManualCrossFade = !auto_cross_fade;
    return *this;
}

void ReadyActionState::Init(Combatant& combatant) {
    CombatActionState::Init(combatant);
    MoveState = kReady;
    ManualCrossFade = false;
}

void ReadyActionState::Start() {
    Combatant& fighter = Fighter();
    fighter.ResetRotation();
    if (!fighter.IsAlive()) return SwitchState(fighter.GetActionState<DeathActionState>());

    if (ManualCrossFade) PlayMoveState(MoveController::m_ready_hash);
    else Moves().TransitionTo(MoveState);

    // A fighter away from its slot stays in the ready pose with NeedLaunch still set; Update does
    // not look at it, so the launch waits for another Start.
    const bool isOnSlot = glm::distance(Body().GetPosition(), fighter.OriginPosition()) < distanceEpsilon;
    if (fighter.NeedLaunch && isOnSlot) SwitchState(fighter.GetActionState<LaunchActionState>());
}

void ReadyActionState::Update() {
    CombatActionState::Update();
    Combatant& fighter = Fighter();
    if (!fighter.IsAlive()) return SwitchState(fighter.GetActionState<DeathActionState>());
    if (fighter.HealthBar && fighter.HealthBar->Hidden() && StateTime() > kHealthBarDelay)
        fighter.HealthBar->ShowHealthBar();
}

void IdleActionState::Init(Combatant& combatant) {
    ReadyActionState::Init(combatant);
    // Set after the base Init, which would overwrite it with kReady.
    MoveState = kIdle;
}

void IdleActionState::Start() {
    // The second argument is 15% of the current animation's length: 0.3 for one of 2 seconds.
    PlayMoveState(MoveController::m_idle_hash, Moves().GetCurrentStateInfo().length * 0.15f);
}

void EntryActionState::Init(Combatant& combatant) {
    ReadyActionState::Init(combatant);
    MoveState = kEntry;
}

void LaunchActionState::Init(Combatant& combatant) {
    ReadyActionState::Init(combatant);
    MoveState = kLaunch;
}

void LaunchActionState::Start() {
    PlayMoveState(MoveController::m_launch_hash);
    Fighter().PlayEffect(Combatant::NamedEffect(Fighter().GetSenderFXName(), false));
    EventManager::Raise(CombatLaunchEvent{.Target = &Fighter()});
}

// Mirrors Start: the effect is stopped by the name it was played under, and the leave event
// answers the launch event.
void LaunchActionState::End() {
    Fighter().GetFXHelper().StopParticle(Fighter().GetSenderFXName(), true);
    EventManager::Raise(CombatLeaveLaunchEvent{.Target = &Fighter()});
}

void VictoryActionState::Init(Combatant& combatant) {
    CombatActionState::Init(combatant);
    MoveState = kVictoryDance;
}

void VictoryActionState::Start() {
    if (Moves().GetMoveByState(MoveState)) return PlayMoveState(MoveController::m_dance_hash);
    QZ::Debug::LogError("VictoryDance move not found");
    // Without the move there is no animation to wait for, so the state ends at once.
    End();
}

}  // namespace game
