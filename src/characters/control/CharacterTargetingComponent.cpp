/*
 * Keeps the attack target and the walk target, and mirrors changes to the peers. The setters that
 * check MayDecide apply a change here with the method that the peers run too, and send walk
 * targets and cleared attack targets by CallOthers. An attack target is linked both ways: its
 * combat controller lists this character as an attacker, and its death is reported here until the
 * target changes.
 */
#include "characters/control/CharacterTargetingComponent.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CombatController.h"
#include "characters/network/NetworkOwnershipComponent.h"
#include "characters/stats/BaseStatsComponent.h"
#include "engine/base/Describe.h"
#include "realtime/Replication.h"
#include "shell/events/GameStateEvents.h"
#include "shell/hooks/SceneHooks.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

DESCRIBE_MEMBERS(CharacterTargetingComponent, SetMoveTargetRPC, ClearMoveTargetRPC, ClearAttackTargetRPC,
                 SetAttackTargetRPC)

void CharacterTargetingComponent::OnCreated() {
    _characterComponent = GetSceneObject().Get<CharacterComponent>();
    ReplicationView::Observe(*this);
}

std::optional<Vec3> CharacterTargetingComponent::SelectedLocation() const {
    return _attackTarget ? _attackTarget->GetPosition() : _movementTarget;
}

bool CharacterTargetingComponent::MayDecide() const {
    // In the overworld any client may decide; in other game states only the owner may.
    return GetGameState() == eGameState::Overworld ||
           NetworkOwnershipComponent::IsGameObjectLocallyOwned(GetSceneObject());
}

void CharacterTargetingComponent::SetAttackTarget(SceneObject* target, bool shouldIssueCommand) {
    if (!MayDecide()) return;
    if (target) {
        // The walk is cleared first, so that a moving character is already in Idle when the attack
        // command reaches its handler.
        SetMovementTargetNoRPC(std::nullopt, true);
        SetAttackTargetFromRPC(target, shouldIssueCommand);
    } else {
        ClearAttackTargetRPC();
        CallOthers(*this, "ClearAttackTargetRPC");
    }
}

void CharacterTargetingComponent::SetAttackTargetFromRPC(SceneObject* target, bool shouldIssueCommand) {
    SceneObject& self = GetSceneObject();
    // The old target is unhooked before the new one is hooked. Setting the same target again
    // therefore leaves one attacker entry and one death listener, not two.
    if (_attackTarget) {
        if (auto* combat = _attackTarget->Get<CombatController>()) combat->OnStopAttack(self);
        if (auto* stats = _attackTarget->Get<BaseStatsComponent>())
            stats->onDeath.Remove(this, &CharacterTargetingComponent::OnTargetDeath);
    }
    _attackTarget = target;
    if (target) {
        if (auto* combat = target->Get<CombatController>()) combat->OnStartAttack(self);
        if (auto* stats = target->Get<BaseStatsComponent>())
            stats->onDeath.Add(this, &CharacterTargetingComponent::OnTargetDeath);
        if (shouldIssueCommand) _characterComponent->IssueAttackCommand(target);
    }
    OnAttackTargetChanged(_attackTarget.Get());
}

void CharacterTargetingComponent::SetAttackTargetRPC(ViewId viewId, bool shouldIssueCommand) {
    SetAttackTargetFromRPC(Replication::GetObjectFromViewId(viewId), shouldIssueCommand);
}

// Only passes the news on: the dead target stays set until a setter replaces it.
void CharacterTargetingComponent::OnTargetDeath(SceneObject*, SceneObject* killer, bool isForcedKill) {
    OnAttackTargetDeath(killer, isForcedKill);
}

void CharacterTargetingComponent::SetMovementTarget(std::optional<Vec3> target, bool shouldIssueCommand,
                                                    bool isNeedShowReticle) {
    if (!MayDecide()) return;
    // A walk target that is too near to the present one queues no sample. A clear is queued as the
    // character's own position.
    if (ChangeMovementTarget(target, shouldIssueCommand))
        GetSceneHooks().queueMove(target.value_or(GetSceneObject().GetPosition()));
    if (isNeedShowReticle) OnMovementTargetChangeRequest(target);
}

void CharacterTargetingComponent::SetMovementTargetNoRPC(std::optional<Vec3> target, bool shouldIssueCommand) {
    ChangeMovementTarget(target, shouldIssueCommand);
    OnMovementTargetChangeRequest(target);
}

void CharacterTargetingComponent::StopMoveInDestination(bool) {
    if (MayDecide()) SetMovementTargetNoRPC(std::nullopt, true);
}

bool CharacterTargetingComponent::ChangeMovementTarget(const std::optional<Vec3>& target, bool shouldIssueCommand) {
    if (!target) {
        ClearMoveTargetRPC();
        CallOthers(*this, "ClearMoveTargetRPC");
        return true;
    }
    // The limit is 1.5 units squared. With a present target at (0, 0, 0), a new one at (1, 0, 1)
    // gives 2 and is dropped, while (2, 0, 0) gives 4 and replaces it.
    if (_movementTarget && GameUtils::GetDistSq(*_movementTarget, *target) <= MinDistForNewMovementTargetSq)
        return false;
    SetMoveTargetRPC(*target, shouldIssueCommand);
    CallOthers(*this, "SetMoveTargetRPC", *target, shouldIssueCommand);
    return true;
}

void CharacterTargetingComponent::SetMoveTargetRPC(Vec3 target, bool shouldIssueCommand) {
    // The target comes from a peer.
    if (!std::isfinite(glm::length(target))) return;
    _movementTarget = target;
    if (shouldIssueCommand) _characterComponent->IssueMoveCommand(target);
    OnMovementTargetChanged(_movementTarget);
}

void CharacterTargetingComponent::ClearMoveTargetRPC() {
    _movementTarget.reset();
    // Only a walk is stopped; a character that attacks or chases goes on.
    if (_characterComponent->IsMoving()) _characterComponent->Stop();
    OnMovementTargetChanged(std::nullopt);
}

void CharacterTargetingComponent::ClearMovementTarget() {
    _movementTarget.reset();
    OnMovementTargetChanged(std::nullopt);
}

}  // namespace game
