/*
 * Drives characters from a state graph. Actions look up the EnemyController on their owner and
 * pass it targets or destinations, and the controller does the walking; locomotion is used
 * directly just to turn or to ask how far is left. Queries put their results into graph values,
 * and some also fire an event. Those built on RepeatedAction implement Run and leave the
 * repetition to the base, while following, leading and moving stay active until the graph leaves
 * their state.
 */
#include "dungeon/actions/MovementActions.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/moves/animation/CampaignMoveController.h"
#include "characters/stats/StatsComponent.h"
#include "engine/base/Describe.h"
#include "realtime/Replication.h"
#include "shell/util/geometry/GeometryUtils.h"

#include <limits>

namespace game {

DESCRIBE_MEMBERS(RepeatedAction, everyFrame)
DESCRIBE_MEMBERS(CORVANE_MoveTo, destination, onTargetReachedEvent, everyFrame)
DESCRIBE_MEMBERS(CORVANE_Follow, followed, followDistance)
DESCRIBE_MEMBERS(CORVANE_LeadTo, led, followDistance, destination, onTargetReached)
DESCRIBE_MEMBERS(CORVANE_RotateTowards, target, position, everyFrame)
DESCRIBE_MEMBERS(CORVANE_IsPathing, gameObject, storeBool, sendEventOnTrue, sendEventOnFalse)
DESCRIBE_MEMBERS(CORVANE_CanMove, storeResult, callOnTrue, callOnFalse)
DESCRIBE_MEMBERS(CORVANE_StopAttack)
DESCRIBE_MEMBERS(CORVANE_AttackTarget, target)
DESCRIBE_MEMBERS(CORVANE_GetBestEscapePosition, storePosition)
DESCRIBE_MEMBERS(CORVANE_GetBestPatrolPosition, targetPosition, storeResult)
DESCRIBE_MEMBERS(CORVANE_GetBestRangedPosition, targetPosition, storePosition, wasAssigned)
DESCRIBE_MEMBERS(CORVANE_GetClosestPlayer, storeGameObject, storeDistanceSqr)
DESCRIBE_MEMBERS(CORVANE_GetNumberOfPlayers, storeResult)
DESCRIBE_MEMBERS(CORVANE_NPCCommand, command)

static EnemyController* GetEnemy(const GraphAction& action) {
    return action.GetOwner().Get<EnemyController>();
}

// Standing still isn't enough, since a character may do so in the middle of another move; it must
// also be in Idle. Without a move controller or animator the answer is no, so MoveTo then reports
// no arrival.
static bool IsAtRest(const CharacterComponent& character) {
    const auto* moves = character.MoveController();
    if (character.IsMoving() || !moves || !moves->HasAnimator()) return false;
    return moves->IsInCharacterState({eCharacterAnimationState::Idle});
}

void CORVANE_MoveTo::OnEnter() {
    if (auto* enemy = GetEnemy(*this)) enemy->MoveToPosition(destination.Get());
}

void CORVANE_MoveTo::OnUpdate() {
    EnemyController* enemy = GetEnemy(*this);
    if (!enemy) return;
    if (everyFrame.Get()) enemy->MoveToPosition(destination.Get());
    // Rest counts as arrival, whatever the distance to the destination. As the action doesn't
    // finish, the event is sent in each update at rest until the graph leaves the state.
    if (IsAtRest(*enemy->Character())) Fire(onTargetReachedEvent);
}

void CORVANE_Follow::OnUpdate() {
    EnemyController* enemy = GetEnemy(*this);
    const SceneObject* leader = followed.Get();
    if (!enemy || !leader) return;
    // Squared distances spare the root. With a followDistance of 3, the limit is 9: a leader 4
    // away (16) is followed, one 2 away (4) stops the owner, and exactly 3 changes nothing.
    const float distanceSq = GameUtils::GetDistSq(leader->GetPosition(), GetOwner().GetPosition());
    const float wantedSq = GameUtils::Square(followDistance.Get());
    if (distanceSq > wantedSq) enemy->MoveToPosition(leader->GetPosition());
    if (distanceSq < wantedSq) enemy->Stop();
}

// Switches between waiting and leading. Move orders are given just when stopped changes, so a new
// destination takes effect only after the next wait. The action begins as stopped, so the owner
// sets out once the follower is near.
void CORVANE_LeadTo::OnUpdate() {
    EnemyController* enemy = GetEnemy(*this);
    const SceneObject* follower = led.Get();
    if (!enemy || !follower) return;
    SceneObject& owner = GetOwner();
    const Vec3 toFollower = follower->GetPosition() - owner.GetPosition();
    const bool isNear = glm::dot(toFollower, toFollower) <= GameUtils::Square(followDistance.Get());
    if (stopped) {
        // A follower at the very same place gives no direction to look in.
        if (toFollower != Vec3(0)) owner.SetRotation(LookRotation(toFollower));
        if (!isNear) return;
        enemy->MoveToPosition(destination.Get());
        stopped = false;
    } else if (!isNear) {
        // The order turns the owner around before it stops.
        enemy->MoveToPosition(follower->GetPosition());
        enemy->Stop();
        stopped = true;
    }
}

void CORVANE_RotateTowards::OnUpdate() {
    auto* locomotion = GetOwner().Get<LocomotionComponentAPP>();
    // Finish comes before the next return, so a single turn also ends when another rotation is
    // under way and the order is skipped.
    if (!locomotion || !everyFrame.Get()) Finish();
    if (!locomotion || locomotion->IsAlreadyBeingRotated()) return;
    const SceneObject* object = target.Get();
    locomotion->LookAtPosition(object ? object->GetPosition() : position.Get(), true);
}

void CORVANE_IsPathing::OnEnter() {
    const SceneObject* object = OwnerOr(gameObject);
    const auto* locomotion = object ? object->Get<LocomotionComponentAPP>() : nullptr;
    if (!locomotion) return;
    constexpr float kAlmostNothing = 1e-5f;
    // True means arrived, not on the way, in spite of the class's name. Without locomotion, no
    // result is stored and no event sent.
    const bool hasArrived = std::abs(locomotion->RemainingDistance()) < kAlmostNothing;
    storeBool.Set(hasArrived);
    Fire(hasArrived ? sendEventOnTrue : sendEventOnFalse);
}

void CORVANE_CanMove::Run() {
    const EnemyController* enemy = GetEnemy(*this);
    if (!enemy) return Finish();
    const bool canMove = enemy->CanMove();
    storeResult.Set(canMove);
    Fire(canMove ? callOnTrue : callOnFalse);
}

void CORVANE_StopAttack::OnEnter() {
    if (auto* enemy = GetEnemy(*this)) {
        enemy->SetAttackTarget(nullptr);
        enemy->Stop();
    }
    Finish();
}

void CORVANE_AttackTarget::OnEnter() {
    if (auto* enemy = GetEnemy(*this)) enemy->SetAttackTarget(target.Get());
}

void CORVANE_GetBestEscapePosition::Run() {
    if (const auto* enemy = GetEnemy(*this)) storePosition.Set(enemy->GetBestEscapePosition());
}

void CORVANE_GetBestPatrolPosition::OnEnter() {
    if (const auto* enemy = GetEnemy(*this)) storeResult.Set(enemy->GetBestPatrolPosition(targetPosition.Get()));
    Finish();
}

void CORVANE_GetBestRangedPosition::Run() {
    const EnemyController* enemy = GetEnemy(*this);
    if (!enemy) return;
    // The search writes to a local, so a failed one leaves storePosition as it was and only
    // wasAssigned tells.
    Vec3 place{0};
    const bool isFound = enemy->GetBestRangedPosition(targetPosition.Get(), place);
    wasAssigned.Set(isFound);
    if (isFound) storePosition.Set(place);
}

void CORVANE_GetClosestPlayer::Run() {
    SceneObject* closest = nullptr;
    // Infinity lets the first player win. Of two at equal distance the earlier stays. The stored
    // value remains squared: a player 5 away gives 25.
    float closestDistanceSq = std::numeric_limits<float>::infinity();
    for (const auto& player : PlayerManager::sPlayerControllers()) {
        SceneObject& object = player->GetSceneObject();
        const float distanceSq = GameUtils::GetDistSq(object.GetPosition(), GetOwner().GetPosition());
        if (distanceSq >= closestDistanceSq) continue;
        closest = &object;
        closestDistanceSq = distanceSq;
    }
    storeGameObject.Set(closest);
    storeDistanceSqr.Set(closestDistanceSq);
}

void CORVANE_GetNumberOfPlayers::Run() {
    storeResult.Set(static_cast<int>(Replication::Players().size()));
}

void CORVANE_NPCCommand::OnEnter() {
    constexpr float kRunSpeed = 5;
    constexpr float kWalkSpeed = 3;
    const EnemyController* enemy = GetEnemy(*this);
    if (!enemy || !enemy->Character()->MoveController()) return;
    auto* stats = GetOwner().Get<StatsComponent>();
    // The speed is changed through the base value in the stats. Commands other than these two just
    // finish.
    if (stats && command == eNPCCommand::SetToRun) stats->MovementSpeed.SetBaseValue(kRunSpeed);
    if (stats && command == eNPCCommand::SetToWalk) stats->MovementSpeed.SetBaseValue(kWalkSpeed);
    Finish();
}

}  // namespace game
