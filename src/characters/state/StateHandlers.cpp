/*
 * Covers standing, walking to a commanded point and using an object, as handlers that give way to
 * one another through SetState. Idle sends an enemy whose target is out of range into ChaseTarget.
 * Move ends in Idle, or in ChaseTarget when a melee player's goal lies beside the target. Interact
 * falls back to Idle once it has finished or its object is gone. Idle and Move start a sound in
 * Begin that their End must stop.
 */
#include "characters/state/StateHandlers.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/CombatController.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/interaction/AnimatedInteractableComponent.h"
#include "characters/locomotion/ILocomotionComponent.h"
#include "characters/moves/MinerParts.h"
#include "characters/moves/animation/CampaignMoveController.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

using enum eCampaignCharacterState;

static const CharacterStateHandlerAttribute handlers[] = {{Idle, StateHandlerType::Of<IdleStateHandler>()},
                                                          {Move, StateHandlerType::Of<MoveStateHandler>()},
                                                          {Interact, StateHandlerType::Of<InteractStateHandler>()}};

// Idle

void IdleStateHandler::Begin(eCampaignCharacterState) {
    SetDesiredAnimationState(CombatantMoveState::kIdle);
    PostAnimationSound("Idle", true);
}

void IdleStateHandler::End(eCampaignCharacterState) {
    PostAnimationSound("Idle", false);
}

void IdleStateHandler::Update() {
    CharacterStateHandler::Update();
    // IsPlayer can't tell enemies apart here, since this handler's Begin skips the base class that
    // sets it.
    if (!Targeting->AttackTarget() || !dynamic_cast<EnemyController*>(Controller.Get())) return;
    if (!IsInRangeOfTarget()) SetState(ChaseTarget);
}

// Move

void MoveStateHandler::Begin(eCampaignCharacterState previousState) {
    CharacterStateHandler::Begin(previousState);
    SetDesiredAnimationState(CombatantMoveState::kLocomotion);
    PostAnimationSound("Run", true);
}

void MoveStateHandler::End(eCampaignCharacterState newState) {
    CharacterStateHandler::End(newState);
    PostAnimationSound("Run", false);
}

void MoveStateHandler::Update() {
    CharacterStateHandler::Update();
    if (IsClosingInOnMeleeTarget()) return SetState(ChaseTarget);

    _canInterruptMove = true;
    // A pending path is left out, so a fresh command can't pass for an arrival before its path is
    // known.
    if (!Locomotion->PathPending() && Locomotion->RemainingDistance() <= Locomotion->ArrivalThreshold()) Arrive();
    if (Targeting->AttackTarget() && Combat && Combat->CanMoveAndAttack()) SetState(Idle);
}

// Compares the goal with the target, however far the player still has to walk: a goal 1.5 from the
// target gives 2.25, below 4, and counts, while one at exactly 2 doesn't.
bool MoveStateHandler::IsClosingInOnMeleeTarget() const {
    constexpr float kNear = 2;
    const SceneObject* target = Targeting->AttackTarget();
    const std::optional<Vec3>& goal = Targeting->MovementTarget();
    if (!IsPlayer || !Combat || !Combat->IsMelee() || !target || !goal) return false;
    return GameUtils::GetDistSq(*goal, target->GetPosition()) < kNear * kNear;
}

void MoveStateHandler::Arrive() {
    Targeting->StopMoveInDestination();
    SetState(Idle);
    PlayerController* player = GetPlayer();
    if (auto* miner = player ? player->MinerMoveController() : nullptr) miner->OnMinerMoveToTarget();
}

// Interact

void InteractStateHandler::Reset() {
    CharacterStateHandler::Reset();
    // The handler is pooled, so a leftover reference would let its next use act on the previous
    // object.
    Interactable = nullptr;
}

void InteractStateHandler::Begin(eCampaignCharacterState) {
    SetDesiredAnimationState(CombatantMoveState::kIdle);
}

void InteractStateHandler::End(eCampaignCharacterState) {
    if (Interactable) Interactable->CancelInteract();
}

void InteractStateHandler::Update() {
    CharacterStateHandler::Update();
    // An opened chest may be removed by the server at any time.
    if (!Interactable) return SetState(Idle);
    // Finishes as soon as the move controller reports the Interact animation state, without
    // waiting for that state to end.
    if (!MoveController->IsInCharacterState({eCampaignCharacterAnimationState::Interact})) return;
    Interactable->FinishInteract();
    SetState(Idle);
}

}  // namespace game
