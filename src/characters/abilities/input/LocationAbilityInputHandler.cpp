/*
 * Casts an ability at a place, and looks for a nearer place when the wanted one is refused.
 * TryCasting tests a point and either casts or hands over to CastTowards, which picks a point
 * closer to the player and calls TryCasting again; _rangeTestPercent carries the progress between
 * the two. The mobility variant first moves the wanted point to just before an interactable
 * target. The random variant stays after the cast to hand out its queued points and to interrupt
 * on new input.
 */
#include "characters/abilities/input/LocationAbilityInputHandler.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/interaction/InteractableComponent.h"
#include "characters/navigation/AStarPathfindingUtils.h"

namespace game {

static const InputHandlerAttribute bindings[] = {
    InputHandlerAttribute::Of<LocationAbilityInputHandler>(eInputMode::Location, {.DoesStartOnButtonPress = true}),
    InputHandlerAttribute::Of<MobilityAbilityInputHandler>(eInputMode::mobility, {.DoesStartOnButtonPress = true}),
    InputHandlerAttribute::Of<RandomTargetsInputHandler>(
        eInputMode::RandomTargets, {.DoesIgnoreHitEvent = true, .DoesHandleTargetValidation = true})};

constexpr float kGivenUp = -1;

// Two-finger gestures are aimed by the center between the fingers. Events that match no branch are
// consumed too, such as the release of the ability button.
bool LocationAbilityInputHandler::HandleInput(const InputEvent& event) {
    const auto* button = event.As<AbilityButtonEvent>();
    if (button && button->Type == AbilityButtonEvent::eType::Press) OnButtonPress();
    else if (const auto* aim =
                 FindFinger<TouchUpdateEvent, DragFromPlayerGestureUpdateEvent, TwoFingerTouchUpdateEvent>(
                     event, &TwoFingerTouchEvent::center))
        AimAt(aim->position);
    else if (const auto* release = FindFinger<TouchEndEvent, TapEvent, DoubleTapEvent, DragFromPlayerGestureEndEvent,
                                              TwoFingerTouchEndEvent>(event, &TwoFingerTouchEvent::center))
        CastAt(release->position);
    return true;
}

void LocationAbilityInputHandler::AimAt(const Vec3& position) {
    _ability->UpdatePreparingTarget(position);
    // A finger that points at nothing has no position.
    if (position != Vec3(0)) FaceToward(position, false);
}

void LocationAbilityInputHandler::OnButtonPress() {
    const float range = Model().range;
    if (Model().prioritizeEnemyTargets) {
        SceneObject* target = AttackTarget();
        if (!target) {
            target = _playerController->FindTargetInRadius(range);
            if (target) _targetingComponent->SetAttackTarget(target);
        }
        // An enemy's position is tried once: a nearer point could miss the enemy, so no retry is
        // allowed.
        if (target) return TryCasting(target->GetPosition(), target->GetPosition(), false);
    }
    _rangeTestPercent = 1;
    CastTowards(PlayerPosition() + Player().GetForward() * range);
}

void LocationAbilityInputHandler::CastAt(const Vec3& location) {
    // Restarts the search, since an earlier refused attempt has lowered the value.
    _rangeTestPercent = 1;
    TryCasting(location, location, true);
}

// Tries points straight ahead of the player, in steps of a fifth. For a refused point 10 away and
// within range, the retries lie about 8, 6, 4 and 2 ahead. When the fraction is used up, the
// player's own position is tried a last time without a retry, which ends the recursion.
void LocationAbilityInputHandler::CastTowards(const Vec3& location) {
    if (_rangeTestPercent <= kGivenUp) return;
    Vec3 start = PlayerPosition();
    if (_rangeTestPercent <= 0) {
        TryCasting(start, location, false);
        _rangeTestPercent = kGivenUp;
        return;
    }
    // A point beyond the range is first pulled back to it, so the fractions aren't wasted on
    // distances that can't be reached.
    const float distance = std::min(glm::distance(start, location), Model().range);
    const Vec3 candidate = start + Player().GetForward() * distance * _rangeTestPercent;
    TryCasting(AStarPathfindingUtils::CalculateExitPointOfNavMeshOptimized(start, candidate, true, {}), location, true);
}

void LocationAbilityInputHandler::TryCasting(const Vec3& location, const Vec3& aimedPoint, bool canRetry) {
    if (_finished) return;
    // Also matters for retries: CastTowards searches along the player's forward direction, so the
    // player has to face the refused point by then.
    FaceToward(location, true);
    _ability->UpdatePreparingTarget(location);
    const eCastResult result = _ability->IsValidTarget(nullptr, location);
    if (result == eCastResult::ReadyToCast) return CastAndFinish(location);
    // Only these results depend on the place. Other refusals would be the same at a nearer point,
    // so they aren't retried.
    const bool isWrongPlace = result == eCastResult::TargetInvalid || result == eCastResult::TargetOutOfRange ||
                              result == eCastResult::NoPathToTarget;
    if (!isWrongPlace || !canRetry) return;
    _rangeTestPercent -= 0.2f;
    CastTowards(aimedPoint);
}

void LocationAbilityInputHandler::CastAndFinish(const Vec3& location) {
    Cast(nullptr, location);
    // Makes TryCasting ignore further releases until the handler is removed.
    _finished = true;
}

// Mobility

bool MobilityAbilityInputHandler::HandleInput(const InputEvent& event) {
    // Only these releases can need a stop before a target; the rest is handled as for any
    // location.
    const FingerEvent* release = FindFinger<DoubleTapEvent, TouchEndEvent>(event, nullptr);
    if (!release) return LocationAbilityInputHandler::HandleInput(event);
    CastAt(StopInFrontOf(release->target.Get(), release->position));
    return true;
}

Vec3 MobilityAbilityInputHandler::StopInFrontOf(const SceneObject* target, const Vec3& position) const {
    if (!target || !InteractableComponent::IsGameObjectInteractable(*target)) return position;
    float stopDistance = 1.5f;
    // Two characters stop where their radii touch. With radii of 0.5 each and a target 10 away,
    // the point is 9 from the player.
    if (const CharacterModel* model = GameUtils::GetCharacterModel(target))
        stopDistance = model->rvoRadius + (_characterComponent->Model() ? _characterComponent->Model()->rvoRadius : 0);

    const Vec3 player = PlayerPosition();
    const float distance = glm::distance(player, position);
    // Already close enough, so the player stays put. This also keeps a zero distance away from
    // Normalize.
    if (distance <= stopDistance) return player;
    const Vec3 stop = player + Normalize(position - player) * (distance - stopDistance);
    Vec3 start = position;
    // The search runs from the target's position back towards the stop point.
    return AStarPathfindingUtils::CalculateExitPointOfNavMeshOptimized(start, stop, true, {});
}

// Random targets

bool RandomTargetsInputHandler::HandleInput(const InputEvent& event) {
    if (!_hasStarted) return LocationAbilityInputHandler::HandleInput(event);
    // Releasing the button that started the cast doesn't interrupt it.
    const auto* button = event.As<AbilityButtonEvent>();
    // Once the cast has started, other input interrupts it and isn't consumed, so the next handler
    // can still act on it.
    if (!button || button->Type == AbilityButtonEvent::eType::Press) _playerController->InterruptAbility();
    return false;
}

void RandomTargetsInputHandler::CastAndFinish(const Vec3& location) {
    constexpr int kPoints = 10;
    // Leaves the handler unfinished, so the player can choose another place.
    if (!_ability->IsInRange(location)) return;
    // The points are queued before the cast, so that Fire finds them as soon as it is called.
    for (const Vec3& point : AStarPathfindingUtils::GetRandomPointsOnNavmesh(location, kPoints, Model().secondaryRange))
        _targets.push(point);
    _hasStarted = true;
    Cast(nullptr, location);
    // Unlike the base class, an accepted cast leaves the handler running: Fire still needs the
    // queue.
    FinishIfRefused();
}

// Applies one queued point per call, in order. Calls after the last point do nothing.
void RandomTargetsInputHandler::Fire() {
    if (_targets.empty()) return;
    const Vec3 point = _targets.front();
    _targets.pop();
    Apply(point);
}

void RandomTargetsInputHandler::Finish() {
    _finished = true;
    EndAbility();
}

}  // namespace game
