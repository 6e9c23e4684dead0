/*
 * Plays a named move on the animator and returns the fighter to the ready pose once it has played
 * through. The move's name drives both the move lookup and the animator hash, so it has to be set
 * between Init, which clears it, and Start.
 */
#include "combat/states/SkillActionState.h"

#include "combat/fighter/Combatant.h"
#include "core/runtime/Debug.h"

namespace game {

void SkillActionState::Init(Combatant& combatant) {
    CombatActionState::Init(combatant);
    MoveState = CombatantMoveState::kAttackTarget;
    MoveName.clear();
}

void SkillActionState::Start() {
    MoveController& moves = Moves();
    moves.TransitionTo(MoveState);
    moves.SetMove(MoveName);
    moves.m_attack_hash = AnimatorStateNameHash();
    moves.CrossFade(moves.m_attack_hash, defaultBlendTime, defaultLayer, NormalizedTime);
}

void SkillActionState::Update() {
    CombatActionState::Update();
    if (!Fighter().IsAttacking()) {
        QZ::Debug::LogError("move state not match");
        return Stop();
    }
    // There is no time to read until the animator has reached the move's state, so the end can't
    // be judged yet.
    const auto time = ReadAnimatorTime();
    if (!time) {
        QZ::Debug::Log("SkillActionState.Update: animator state not ready, {0} != {1}",
                       int32_t(Moves().GetCurrentAnimHash()), int32_t(Moves().GetCurrentStateInfo().path));
        return;
    }
    if (HasPlayed(*time)) End();
}

void SkillActionState::End() {
    IsEnd = true;
    SwitchToReady(false);
}

void SkillActionState::Stop() {
    End();
    Body().SetPosition(StartPosition());
}

float SkillActionState::CalculateLeftTime() const {
    return SecondsUntil(1, Moves().GetMoveIfExists(MoveName), AnimatorStateNameHash(), MoveState);
}

void SkillActionState::RotateToward(const Combatant& target) {
    // The facing is computed in world space but the turn runs on local rotations, hence the
    // conversion.
    const Quat facing = LookRotation(target.GetSceneObject().GetPosition() - Body().GetPosition());
    StartRotate(Body().GetLocalRotation(), Fighter().ToSlotSpace(facing), 0.05f);
}

}  // namespace game
