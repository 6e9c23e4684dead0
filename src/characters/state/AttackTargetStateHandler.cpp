/*
 * Runs a character's attacks for as long as it has a target it may fight. Each Update first leaves
 * the state if there is nothing to attack, then goes on with either the moving or the standing
 * kind of attack. Both start an attack with StartAttack, land it with TryAttack and go on to the
 * next through StartNextAttack. A hit or a stored move order can change the state in the middle of
 * an update, which sets IsFinished, so the code tests it after such calls.
 */
#include "characters/state/AttackTargetStateHandler.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/CombatController.h"
#include "characters/control/EnemyController.h"
#include "characters/data/CharacterModel.h"
#include "characters/locomotion/ILocomotionComponent.h"
#include "characters/moves/animation/CampaignMoveController.h"
#include "characters/stats/ConditionComponent.h"

#include <cmath>

namespace game {

using enum eCampaignCharacterState;

static const CharacterStateHandlerAttribute handles(AttackTarget, StateHandlerType::Of<AttackTargetStateHandler>());

// Needs its own override, since the base class's assignment would reset only the base part and
// leave the attack layer and the flags.
void AttackTargetStateHandler::Reset() {
    *this = AttackTargetStateHandler();
}

void AttackTargetStateHandler::Begin(eCampaignCharacterState previousState) {
    CharacterStateHandler::Begin(previousState);
    // Interactable targets are used, not attacked: the first Update changes to ChaseTarget.
    if (IsTargetInteractable() || !Combat) return;
    // A repeated attack order during a swing comes here with the same state as before. The combo
    // then goes on instead of starting again from its first attack.
    if (previousState != AttackTarget || !IsPlayingAttack()) {
        Combat->ResetAttackSequence();
        _shouldFaceTarget = true;
        _hasStartedFirstAttack = false;
        // From now on TryMove stores move orders until StandAndAttack opens a moment for them.
        if (!Combat->CanMoveAndAttack()) _canInterruptMove = false;
    }
    // FaceTarget turns the character here. The locomotion would otherwise turn it toward where it
    // walks.
    Locomotion->SetShouldIgnoreRotation(true);
    SetDesiredAnimationState(CombatantMoveState::kAttackTarget);
}

void AttackTargetStateHandler::End(eCampaignCharacterState newState) {
    CharacterStateHandler::End(newState);
    // After a change from this state to itself, the running attack and the ignored rotation have
    // to stay as they are.
    if (newState == AttackTarget) return;
    Locomotion->SetShouldIgnoreRotation(false);
    // Takes back the slower speed that MoveAndAttack has set.
    Locomotion->SetMaxSpeed(GetModelSpeed());
    if (Combat) Combat->CancelAttack();
    MoveController->SetPlaybackSpeed(1);
}

void AttackTargetStateHandler::Update() {
    CharacterStateHandler::Update();
    // The base class may just have carried out a stored move order and so ended this state.
    if (IsFinished) return;
    if (!Targeting->AttackTarget() || !Combat || !Conditions->CanUseCombat()) return SetState(Idle);
    if (IsTargetInteractable()) return SetState(ChaseTarget);

    const bool isInRange = IsInRangeOfTarget();
    if (Combat->CanMoveAndAttack()) return MoveAndAttack(isInRange);
    StandAndAttack(isInRange);
    if (!IsFinished) MoveController->SetPlaybackSpeed(1);
}

// A character that can attack while walking only gets a new destination and stays in this state.
// For others the base class changes to Move.
void AttackTargetStateHandler::IssueMoveCommand(const Vec3& position) {
    if (Combat && Combat->CanMoveAndAttack()) Locomotion->SetDestination(position);
    else CharacterStateHandler::IssueMoveCommand(position);
}

bool AttackTargetStateHandler::IsPlayingAttack() const {
    return MoveController->HasAnimator() &&
           MoveController->IsInCharacterState({eCampaignCharacterAnimationState::Attack});
}

bool AttackTargetStateHandler::HasAttackAnimationFinished() const {
    return IsPlayingAttack() && MoveController->HasAnimationFinished();
}

bool AttackTargetStateHandler::IsTargetInteractable() const {
    const CharacterModel* model = GameUtils::GetCharacterModel(Targeting->AttackTarget());
    return model && model->team == eTeamId::Interactable;
}

void AttackTargetStateHandler::FaceTarget() {
    if (const SceneObject* target = Targeting->AttackTarget()) FaceToward(target->GetPosition(), false);
}

// Called right after a hit, which may have ended the state or removed the target, so both are
// tested anew. The sequence must advance before StartAttack, or the same attack would be started
// again.
void AttackTargetStateHandler::StartNextAttack() {
    SceneObject* target = Targeting->AttackTarget();
    if (IsFinished || !target) return;
    Combat->IncrementAttackSequence();
    _shouldFaceTarget = true;
    Combat->StartAttack(target);
}

// Standing

void AttackTargetStateHandler::StandAndAttack(bool isInRange) {
    if (!isInRange) return LeaveIfTargetIsOutOfRange();
    // The first attack waits until the blend into the attack animation is over.
    if (!_hasStartedFirstAttack && !MoveController->IsInTransition()) {
        Combat->StartAttack(Targeting->AttackTarget());
        _hasStartedFirstAttack = true;
    }
    if (Combat->CanInterruptCombo()) {
        // When the combo may go on before the hit has landed, the hit is made up for here, so that
        // no attack of the combo is skipped.
        if (!Combat->HasAttackHit()) Combat->TryAttack(Targeting->AttackTarget());
        StartNextAttack();
        // Move orders may interrupt for just this moment. If one is waiting, the character walks
        // off; otherwise the next attack closes the gap again.
        _canInterruptMove = true;
        if (IsFinished || CheckMovementInterrupts()) return;
        _canInterruptMove = false;
    } else if (HasAttackAnimationFinished() && !MoveController->IsInTransition()) {
        StartNextAttack();
        if (IsFinished) return;
        // The next attack stays in the same animation state, so the finished animation has to be
        // started over explicitly.
        MoveController->RestartCurrentAnimation();
    }
    if (_shouldFaceTarget) FaceTarget();
}

// A character that can't move stays and waits. Enemies follow the target, but let a running swing
// finish first; all others stop and become idle.
void AttackTargetStateHandler::LeaveIfTargetIsOutOfRange() {
    if (!Conditions->CanMove()) return;
    if (!dynamic_cast<EnemyController*>(Controller.Get())) return SetState(Idle);
    if (!IsPlayingAttack() || HasAttackAnimationFinished()) SetState(ChaseTarget);
}

// Moving

void AttackTargetStateHandler::MoveAndAttack(bool isInRange) {
    // Looked up once and then kept. As long as the result is negative, the search is repeated in
    // the next update.
    if (_attackLayer < 0) _attackLayer = MoveController->GetLayerIndex("Attack Layer");
    SetDesiredAnimationState(CombatantMoveState::kAttackTarget);
    Locomotion->SetMaxSpeed(GetModelSpeed() * Combat->AttackMovementSlowFactor());
    FaceTarget();
    if (isInRange) TimeMovingAttack();
    if (IsFinished) return;
    // A figure without that layer attacks on layer 0, which also has all of its other animations.
    if (_attackLayer > 0) MoveController->SetLayerWeight(_attackLayer, isInRange ? 1 : 0);
    Combat->AnimationLayer = _attackLayer;
}

void AttackTargetStateHandler::TimeMovingAttack() {
    // The animation loops; each round is one attack.
    float round = 0;
    // Splits off the part within the current round: a normalized time of 3.4 is 0.4 into the
    // fourth round.
    const float time = std::modf(MoveController->GetNormalizedTime(_attackLayer), &round);
    // With a hit at 0.5, a time of 3.6 lands the attack. At 4.1 the time is back to 0.1 and the
    // attack has hit, so the next one starts.
    if (time > Combat->GetCurrentAttackEvent(eAnimationEvent::Hit, _attackLayer)) {
        Combat->TryAttack(Targeting->AttackTarget());
    } else if (Combat->HasAttackHit()) {
        StartNextAttack();
    }
}

}  // namespace game
