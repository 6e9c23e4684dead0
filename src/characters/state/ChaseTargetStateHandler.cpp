/*
 * Takes a character to the attack target held by its targeting component and settles what happens
 * there. Update reads that target afresh instead of storing it, so clearing it ends the chase at
 * the next Update. Begin picks a first destination and notes the starting point; Update then turns
 * home, stops or follows. Follow compares Locomotion's destination with the target's place to
 * decide on a new path.
 */
#include "characters/state/ChaseTargetStateHandler.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/interaction/InteractableComponent.h"
#include "characters/locomotion/ILocomotionComponent.h"
#include "characters/stats/ConditionComponent.h"
#include "characters/stats/IInteractable.h"
#include "shell/hooks/SceneHooks.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

using enum eCampaignCharacterState;
using GameUtils::GetDistSqXZ;

namespace {

const CharacterStateHandlerAttribute handles(ChaseTarget, StateHandlerType::Of<ChaseTargetStateHandler>());

const CharacterModel* ModelOf(const SceneObject& object) {
    const auto* character = object.Get<CharacterComponent>();
    return character ? character->Model() : nullptr;
}

// False for an object without a character model, so a plain prop doesn't count as Interactable
// here, even with an InteractableComponent.
bool IsOnTeam(const SceneObject& object, eTeamId team) {
    const CharacterModel* model = ModelOf(object);
    return model && model->team == team;
}

InteractableComponent* InteractableOf(const SceneObject& object) {
    auto* stats = object.Get<IInteractable>();
    return stats ? stats->Interactable() : nullptr;
}

}  // namespace

void ChaseTargetStateHandler::Begin(eCampaignCharacterState previousState) {
    CharacterStateHandler::Begin(previousState);
    SetDesiredAnimationState(CombatantMoveState::kLocomotion);
    const SceneObject* target = Targeting->AttackTarget();
    if (!target) return SetState(Idle);

    // A target that fits neither branch gets its destination from Follow, in an Update that finds
    // it out of range.
    if (IsOnTeam(*target, eTeamId::Interactable)) {
        Locomotion->SetDestination(target->GetPosition());
        GetSceneHooks().queueMove(Locomotion->Destination());
    } else if (const auto* interactable = InteractableOf(*target)) {
        Locomotion->SetDestination(interactable->GetClosestInteractionPoint(GetPosition()));
    }
    m_ChaseStartLocation = GetPosition();
}

void ChaseTargetStateHandler::End(eCampaignCharacterState newState) {
    CharacterStateHandler::End(newState);
    if (auto* player = GetPlayer()) player->UpdateMoveReticleScale(1);
}

void ChaseTargetStateHandler::Update() {
    CharacterStateHandler::Update();
    SceneObject* target = Targeting->AttackTarget();
    if (!target) {
        Locomotion->Stop();
        return SetState(Idle);
    }
    // Tested before the range, so an NPC beyond its limit turns home even with the target within
    // reach.
    if (IsLedTooFar()) return IssueMoveCommand(Controller->SpawnLocation());

    if (IsInRangeOfTarget() || !Conditions->CanMove()) StopAt(*target);
    else Follow(*target);
    _canInterruptMove = true;
}

// Measures from where the chase began, not from the spawn point: with a chase distance of 10, an
// NPC that started 8 from its spawn may get 18 away from it.
bool ChaseTargetStateHandler::IsLedTooFar() const {
    return !IsPlayer && Controller && glm::distance(GetPosition(), m_ChaseStartLocation) > Controller->ChaseDistance();
}

void ChaseTargetStateHandler::StopAt(SceneObject& target) {
    Locomotion->Stop();
    if (IsPlayer && GetDistSqXZ(Locomotion->Destination(), GetPosition()) > MinDistForRepathSq)
        GetSceneHooks().queueMove(Locomotion->Destination());

    // A target that is neither an enemy nor on one of these two teams causes no state change; the
    // character stands and checks again in the next Update.
    if (Character->IsEnemyOf(target)) SetState(Idle);
    else if (IsOnTeam(target, eTeamId::Interactable) || IsOnTeam(target, eTeamId::Player)) InteractWith(target);
}

void ChaseTargetStateHandler::InteractWith(SceneObject& target) {
    if (const auto* interactable = InteractableOf(target)) {
        // Deselects first, so that a target chosen during Interact isn't wiped afterwards.
        if (interactable->deselectOnInteract) Targeting->SetAttackTarget(nullptr);
        target.Get<IInteractable>()->Interact(&Character->GetSceneObject());
    }
    // The interaction may have disabled the character, with its scene.
    if (Character && Character->CurrentHandler() && Character->State() != Interact) SetState(Idle);
}

void ChaseTargetStateHandler::Follow(SceneObject& target) {
    Vec3 chasePoint = target.GetPosition();
    if (IsOnTeam(target, eTeamId::Interactable)) {
        const auto* interactable = InteractableOf(target);
        // Without an interaction point, the character's own position becomes the goal, which keeps
        // it in place.
        chasePoint = interactable ? interactable->GetClosestInteractionPoint(GetPosition()) : GetPosition();
    }
    if (auto* player = GetPlayer()) {
        const CharacterModel* model = ModelOf(target);
        player->UpdateMoveReticleScale(model ? model->CharacterRadiusNormalized() : 1);
    }
    // Spares a path search for small shifts: 0.9 gives 0.81 and keeps the path, 1.2 gives 1.44 and
    // replaces it.
    if (GetDistSqXZ(Locomotion->Destination(), chasePoint) <= MinDistForRepathSq) return;
    Locomotion->SetDestination(chasePoint);
    if (IsPlayer) GetSceneHooks().queueMove(GetPosition());
}

}  // namespace game
