/*
 * Starts the channel without a target at once, then applies hits at an aim point that input and
 * Update keep moving. The first hit needs both the start delay to be over and a valid aim point,
 * and whichever comes last triggers it. Further hits follow from Update at the tick time. Gestures
 * set the aim directly, while a button start locks on to an enemy. Finish only marks the handler
 * as done; End is what ends the ability.
 */
#include "characters/abilities/input/ChanneledAbilityInputHandler.h"

#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/stats/StatsComponent.h"
#include "engine/frame/Clock.h"
#include "shell/util/development/DebugSystem.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

static const InputHandlerAttribute bindings[] = {
    InputHandlerAttribute::Of<ChanneledAbilityInputHandler>(
        eInputMode::Channeled,
        {.DoesIgnoreHitEvent = true, .DoesHandleTargetValidation = true, .DoesStartOnButtonPress = true}),
    InputHandlerAttribute::Of<DirectionalChanneledAbilityInputHandler>(
        eInputMode::DirectionalChanneled,
        {.DoesIgnoreHitEvent = true, .DoesHandleTargetValidation = true, .DoesStartOnButtonPress = true})};

/// Seconds before the first hit.
constexpr float kStartDelay = 0.2f;

void ChanneledAbilityInputHandler::Start(PlayerController& controller) {
    AbilityInputHandler::Start(controller);
    _baseTickTime = Model().channeledEffectsTickTime;
    _startTime = GetClock().time;
    Cast(nullptr, std::nullopt);
}

// A base time of 0.5 at an attack rate of 2 gives 0.25 seconds. A rate of zero or less gives 0,
// which Update takes as no repeated hits, rather than dividing by zero.
float ChanneledAbilityInputHandler::TickTime() const {
    const auto* stats = Player().Get<StatsComponent>();
    const float rate = stats ? stats->GetAttackRate() : 1;
    return rate > 0 ? _baseTickTime / rate : 0;
}

bool ChanneledAbilityInputHandler::HandleInput(const InputEvent& event) {
    const auto* button = event.As<AbilityButtonEvent>();
    if (button) {
        OnButton(*button);
    } else if (_lockedEnemyTarget) {
        return true;
    } else if (const auto* tap = event.As<DoubleTapEvent>()) {
        // Set before the aim is updated, because that can fire immediately, and Fire looks at this
        // flag to decide whether to finish.
        _fireOnce = true;
        UpdateTargetLocation(tap->groundPosition, tap->direction);
    } else if (const auto* drag = FindFinger<DragFromPlayerGestureStartEvent, DragFromPlayerGestureUpdateEvent>(
                   event, &TwoFingerTouchEvent::finger1)) {
        if (Model().gesture == eGesture::DragReverse) ReverseDirectionAndUpdate(drag->position, drag->direction);
        else UpdateTargetLocation(drag->position, drag->direction);
    } else if (const auto* finger = FindFinger<TwoFingerTouchStartEvent, TwoFingerTouchUpdateEvent>(
                   event, &TwoFingerTouchEvent::finger1)) {
        UpdateTargetLocation(finger->position, finger->direction);
    } else if (FindFinger<TouchEndEvent, TwoFingerTouchEndEvent, DragFromPlayerGestureEndEvent>(
                   event, &TwoFingerTouchEvent::finger1)) {
        // The touch of a double tap ends before its only hit.
        const bool isHitPending = _fireOnce && _targetLocation && !_hasFired;
        if (!isHitPending) Finish();
    }
    return true;
}

// A release before the first hit doesn't cancel the attack: it turns it into a single hit, after
// which Fire finishes.
void ChanneledAbilityInputHandler::OnButton(const AbilityButtonEvent& event) {
    if (event.Type == AbilityButtonEvent::eType::Press) _startedFromButton = true;
    else if (_hasFired) Finish();
    else _fireOnce = true;
}

void ChanneledAbilityInputHandler::Update() {
    const double now = GetClock().time;
    if (!_readyToFire && now > _startTime + kStartDelay) OnReadyToFire();

    SceneObject* selected = AttackTarget();
    // The player can be their own attack target, which must not become the enemy to aim at.
    if (_startedFromButton && selected && selected != &Player()) _lockedEnemyTarget = selected;
    if (BaseStatsComponent::IsLiving(_lockedEnemyTarget)) UpdateTargetLocationWithEnemy(*_lockedEnemyTarget);
    else if (_startedFromButton) AutoFindTarget();

    if (!_targetLocation) return;
    FaceToward(*_targetLocation, false);
    // Single hits are left to OnReadyToFire and UpdateTargetLocation, so a pending one isn't fired
    // from here as well.
    if (!_fireOnce && _readyToFire && TickTime() > 0 && now >= _nextTickTime) Fire();
}

void ChanneledAbilityInputHandler::OnReadyToFire() {
    DebugSystem::Log("Ready to fire");
    _readyToFire = true;
    if (_targetLocation) Fire();
}

void ChanneledAbilityInputHandler::UpdateTargetLocation(const Vec3& targetLocation, const Vec3&) {
    const bool isFirst = !_targetLocation;
    // Holds a squared distance, hence the squared minimum in the comparison.
    const float distance = GameUtils::GetDistSq(PlayerPosition(), targetLocation);
    if (distance > GameUtils::Square(MIN_DIST_FROM_PLAYER)) _targetLocation = targetLocation;
    // Later points just move the aim, and the ticks in Update do the hitting. If the delay isn't
    // over yet, OnReadyToFire makes the first hit instead.
    if (isFirst && _targetLocation && _readyToFire) Fire();
}

void ChanneledAbilityInputHandler::UpdateTargetLocationWithEnemy(const SceneObject& enemy) {
    // Lifts the aim from the enemy's position by the muzzle's height over the player: with the
    // muzzle at y 3.5 and the player at y 2, by 1.5.
    const Vec3 aimHeight(0, MuzzlePosition().y - PlayerPosition().y, 0);
    UpdateTargetLocation(enemy.GetPosition() + aimHeight, Normalize(enemy.GetPosition() - PlayerPosition()));
}

void ChanneledAbilityInputHandler::ReverseDirectionAndUpdate(const Vec3&, const Vec3& direction) {
    const Vec3 reversed(-direction.x, 0, -direction.z);
    const float range = Model().range;
    // The previous result is passed along with the search and replaced only by a new find.
    SceneObject* enemy = _playerController->FindTargetInDirection(reversed, range, _lastTarget.Get(), 30);
    if (!enemy) return UpdateTargetLocation(MuzzlePosition() + reversed * range, reversed);
    _lastTarget = enemy;
    UpdateTargetLocationWithEnemy(*enemy);
}

// Prefers the selected target, then the nearest search result within range, and otherwise aims
// straight ahead. If the player has selected themselves, the target locked earlier is kept.
void ChanneledAbilityInputHandler::AutoFindTarget() {
    SceneObject* target = AttackTarget();
    if (target == &Player()) target = _lockedEnemyTarget.Get();
    else _lockedEnemyTarget = target;
    if (!target) {
        _lockedEnemyTarget = _playerController->FindTargetInRadius(Model().range);
        const Vec3 forward = Player().GetForward();
        if (!_lockedEnemyTarget) UpdateTargetLocation(PlayerPosition() + forward * Model().range, forward);
    }
    // Makes the selection match the lock, so that the next update reads the same target back.
    // Without an enemy this clears the selection.
    _targetingComponent->SetAttackTarget(_lockedEnemyTarget.Get());
}

void ChanneledAbilityInputHandler::Fire() {
    DebugSystem::Log("ChanneledAbilityInputHandler Fire");
    _hasFired = true;
    FaceToward(*_targetLocation, true);
    Apply(*_targetLocation);
    if (_fireOnce) Finish();
    else _nextTickTime = GetClock().time + TickTime();
}

void ChanneledAbilityInputHandler::Finish() {
    DebugSystem::Log("ChanneledAbilityInputHandler Finish");
    _finished = true;
}

void ChanneledAbilityInputHandler::End() {
    DebugSystem::Log("ChanneledAbilityInputHandler End");
    EndAbility();
}

// Uses the direction alone and measures from the player's position at muzzle height. With the
// player at (2, 0, 3), the muzzle at y 1.5, direction (1, 0, 0) and range 10, the aim is (12, 1.5,
// 3). Locked enemies pass through here too, so they also give just a direction.
void DirectionalChanneledAbilityInputHandler::UpdateTargetLocation(const Vec3&, const Vec3& direction) {
    const Vec3 player = PlayerPosition();
    const Vec3 origin(player.x, MuzzlePosition().y, player.z);
    ChanneledAbilityInputHandler::UpdateTargetLocation(origin + direction * Model().range, direction);
}

}  // namespace game
