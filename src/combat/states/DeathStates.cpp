/*
 * Plays a fighter's death and, where one is due, its revival. Once the fall has played past
 * kPlayedTime, Update calls DecideFate, which checks in a fixed order for an exile, a revive
 * event, the Revive flag and a fighter that is alive after all. If none applies, the body is put
 * off stage and the question is asked again on the next update. Revival hands over to
 * ReviveActionState, whose End settles the event and then informs the driver.
 */
#include "combat/states/DeathStates.h"

#include "characters/moves/effects/FXHelper.h"
#include "combat/CombatDriver.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/bars/HealthBar2D.h"
#include "core/runtime/Debug.h"

namespace game {

// The loop effects removed here come back through RestoreLoopImpactFX where the fighter lives on:
// in DecideFate, in End and in ReviveActionState::End.
static void ShowBarWithoutBuffs(Combatant& fighter) {
    if (fighter.HealthBar) fighter.HealthBar->ShowHealthBar();
    fighter.RemoveLoopImpactFX();
}

void DeathActionState::Init(Combatant& combatant) {
    CombatActionState::Init(combatant);
    MoveState = CombatantMoveState::kDeath;
    // A reused state must not keep these: Disappeared left true would stop Update from calling
    // DecideFate.
    Disappeared = Revive = false;
}

void DeathActionState::Start() {
    // Also if a hit has interrupted the fighter's launch pose.
    Fighter().CleanLaunch();
    PlayMoveState(MoveController::m_death_hash);
    ShowBarWithoutBuffs(Fighter());
}

void DeathActionState::Update() {
    CombatActionState::Update();
    const auto time = ReadAnimatorTime();
    if (!time) return;
    NormalizedTime = *time;
    if (!Disappeared && NormalizedTime > kPlayedTime) DecideFate();
}

void DeathActionState::DecideFate() {
    Combatant& fighter = Fighter();
    if (fighter.ExileEvent()) return Exile();
    if (fighter.ReviveEvent()) return Rise();
    // The exchange consumes the request, so setting the flag once revives once. A fighter that is
    // already alive keeps its hit points.
    if (std::exchange(Revive, false)) {
        if (!fighter.IsAlive() && fighter.Data) fighter.SetShownHP(fighter.Data->Hp);
        return Rise();
    }
    if (!fighter.IsAlive()) return Body().SetLocalPosition(kOffStage);
    fighter.ResetPosition();
    fighter.RestoreLoopImpactFX();
    SwitchToReady(true);
}

void DeathActionState::Exile() {
    Disappeared = true;
    Body().SetLocalPosition(kOffStage);
    Fighter().EndExile();
}

void DeathActionState::Rise() {
    // The body may be waiting at kOffStage, so it is brought back before the revive move plays.
    Fighter().ResetPosition();
    HandOverTo(Fighter().GetActionState<ReviveActionState>());
}

void DeathActionState::End() {
    Combatant& fighter = Fighter();
    if (fighter.ReviveEvent()) {
        fighter.RestoreLoopImpactFX();
        fighter.EndRevive();
    } else if (fighter.ExileEvent()) {
        fighter.GetFXHelper().StopAll(false);
        Exile();
    }
}

void ReviveActionState::Init(Combatant& combatant) {
    CombatActionState::Init(combatant);
    MoveState = CombatantMoveState::kRevive;
}

void ReviveActionState::Start() {
    if (!Moves().GetMoveByState(MoveState)) {
        QZ::Debug::LogWarning("ReviveActionState.Start: revive move not exists");
        // End runs even without a move, so that the revive event and the driver's skill are still
        // settled.
        return End();
    }
    PlayMoveState(MoveController::m_revive_hash);
    ShowBarWithoutBuffs(Fighter());
}

void ReviveActionState::Update() {
    CombatActionState::Update();
    NormalizedTime = ReadAnimatorTime().value_or(NormalizedTime);
    if (NormalizedTime > kPlayedTime) End();
}

void ReviveActionState::End() {
    Combatant& fighter = Fighter();
    IsEnd = true;
    fighter.RestoreLoopImpactFX();
    SwitchToReady(false);
    // The driver is notified last, since it may then use or remove the fighter.
    fighter.EndRevive();
    if (auto* driver = CombatDriver::Current()) driver->EndSkill(fighter);
}

float ReviveActionState::CalculateLeftTime() const {
    const MoveEditor::Move* move = Moves().GetMoveIfExists(reviveMoveName);
    if (!move) QZ::Debug::LogWarning("ReviveActionState.CalculateLeftTime: revive move not exists");
    return SecondsUntil(1, move, MoveController::m_revive_hash, MoveState);
}

}  // namespace game
