/*
 * Casts without a target at the start and then counts the time held while input, or the selected
 * target, steers the aim. A release turns the player to the aim point and asks the controller to
 * finish the animation; the animation's hit event then triggers OnHitEvent and finishes the
 * handler. The handler also finishes when the ability's state shows that the cast is over, even if
 * no hit came. The ranged variant applies its shot at the hit event.
 */
#include "characters/abilities/input/ChargeAbilityInputHandler.h"

#include "characters/control/PlayerController.h"
#include "characters/moves/animation/AnimationController.h"
#include "engine/frame/Clock.h"

namespace game {

static const InputHandlerAttribute bindings[] = {
    InputHandlerAttribute::Of<ChargeAbilityInputHandler>(
        eInputMode::Charged, {.DoesHandleTargetValidation = true, .DoesStartOnButtonPress = true}),
    InputHandlerAttribute::Of<RangedChargeAbilityInputHandler>(
        eInputMode::RangedCharged,
        {.DoesIgnoreHitEvent = true, .DoesHandleTargetValidation = true, .DoesStartOnButtonPress = true})};

void ChargeAbilityInputHandler::Start(PlayerController& controller) {
    AbilityInputHandler::Start(controller);
    _animController = Player().Get<AnimationController>();
    // Gives Finish a point to turn to even if the player releases before aiming.
    _location = MuzzlePosition() + Player().GetForward() * Model().range;
    Cast(nullptr, std::nullopt);
}

bool ChargeAbilityInputHandler::HandleInput(const InputEvent& event) {
    if (const auto* button = event.As<AbilityButtonEvent>()) {
        OnButton(*button);
    } else if (const auto* tap = event.As<DoubleTapEvent>()) {
        // A gesture takes over the aim. With tracking still on, the next update would turn the
        // player back to the selected target. A double tap only aims and doesn't release.
        _trackSelectedTarget = false;
        UpdateTargetLocation(tap->groundPosition, tap->direction);
    } else if (const auto* drag = FindFinger<DragFromPlayerGestureStartEvent, DragFromPlayerGestureUpdateEvent>(
                   event, &TwoFingerTouchEvent::finger1)) {
        _trackSelectedTarget = false;
        if (Model().gesture == eGesture::DragReverse) ReverseDirectionAndUpdate(drag->position, drag->direction);
        else UpdateTargetLocation(drag->position, drag->direction);
    } else if (const auto* finger = FindFinger<TwoFingerTouchStartEvent, TwoFingerTouchUpdateEvent>(
                   event, &TwoFingerTouchEvent::finger1)) {
        _trackSelectedTarget = false;
        UpdateTargetLocation(finger->position, finger->direction);
    } else if (FindFinger<TwoFingerTouchEndEvent, DragFromPlayerGestureEndEvent>(event,
                                                                                 &TwoFingerTouchEvent::finger1)) {
        _trackSelectedTarget = false;
        Finish();
    }
    return true;
}

void ChargeAbilityInputHandler::OnButton(const AbilityButtonEvent& event) {
    _trackSelectedTarget = true;
    if (event.Type == AbilityButtonEvent::eType::Release) {
        // A release after 0.3 seconds only sets the flag, and Update finishes the charge once 0.5
        // seconds are reached. The time counts from the handler's first update, not from the
        // press.
        if (_timeHeld >= MIN_CHARGE) Finish();
        else _endAfterMinCharge = true;
        return;
    }
    const Vec3 forward = Player().GetForward();
    // Aims right away instead of waiting for TrackTarget in the next update.
    if (const SceneObject* target = AttackTarget()) UpdateTargetLocationWithEnemy(*target);
    else UpdateTargetLocation(PlayerPosition() + GetAimHeight() + forward * 2.f, forward);
}

void ChargeAbilityInputHandler::Update() {
    _timeHeld += GetClock().delta;
    TrackTarget();
    if (_endAfterMinCharge && _timeHeld >= MIN_CHARGE) Finish();

    const bool isAnimated = _animController && _animController->HasAnimator();
    // Hit events before the release are ignored, since Finish is what sets _readyForHitEvent.
    if (_readyForHitEvent && !_finished && isAnimated && _animController->IsEventActive(eAnimationEvent::Hit)) {
        _finished = true;
        OnHitEvent();
    }
    // A cast begins at the ability's next update. Until then, the state ReadyToCast doesn't mean that the cast has
    // ended.
    const eAbilityState state = _ability->State();
    if (state == eAbilityState::Casting || state == eAbilityState::InProgress) _hasBegun = true;
    const bool hasEnded = state == eAbilityState::Inactive || state == eAbilityState::OnCooldown;
    if (hasEnded || (state == eAbilityState::ReadyToCast && _hasBegun)) _finished = true;
}

void ChargeAbilityInputHandler::TrackTarget() {
    if (!_trackSelectedTarget) return;
    const SceneObject* target = AttackTarget();
    if (target) UpdateTargetLocationWithEnemy(*target);
    // Without a target only the aim direction follows the player; the preparing target and
    // _location keep their last values.
    _ability->UpdateAimDirection(target ? target->GetPosition() - PlayerPosition() : Player().GetForward());
}

void ChargeAbilityInputHandler::UpdateTargetLocationWithEnemy(const SceneObject& enemy) {
    UpdateTargetLocation(enemy.GetPosition(), Normalize(enemy.GetPosition() - PlayerPosition()));
}

// The given location is used just for the preparing target. The player's facing and _location come
// from the direction, so _location lies at full range however near the location is.
void ChargeAbilityInputHandler::UpdateTargetLocation(const Vec3& location, const Vec3& direction) {
    FaceToward(PlayerPosition() + direction, false);
    _ability->UpdatePreparingTarget(location);
    _location = MuzzlePosition() + direction * Model().range;
}

void ChargeAbilityInputHandler::ReverseDirectionAndUpdate(const Vec3& location, const Vec3& direction) {
    const Vec3 player = PlayerPosition();
    // Reflects the point through the player on the ground plane and keeps its height: with the
    // player at x 5, a finger at x 8 becomes x 2.
    const Vec3 mirrored(2 * player.x - location.x, location.y, 2 * player.z - location.z);
    UpdateTargetLocation(mirrored, -direction);
    _ability->UpdateAimDirection(-direction);
}

// Doesn't set _finished, because Update still has to wait for the animation's hit.
void ChargeAbilityInputHandler::Finish() {
    FaceToward(_location, true);
    _readyForHitEvent = true;
    _playerController->FinishAbilityAnimation();
}

// Ranged

void RangedChargeAbilityInputHandler::ReverseDirectionAndUpdate(const Vec3&, const Vec3& direction) {
    // Flattened, so that a drag's vertical part doesn't tilt the shot.
    const Vec3 aim(-direction.x, 0, -direction.z);
    _ability->UpdateAimDirection(aim);
    _trackSelectedTarget = false;
    const float range = Model().range;
    SceneObject* enemy = _playerController->FindTargetInDirection(aim, range, _lastTarget.Get(), 30);
    // Without an enemy in that direction, the aim is a point at full range from the muzzle.
    if (!enemy) return UpdateTargetLocation(MuzzlePosition() + aim * range, aim);
    _lastTarget = enemy;
    UpdateTargetLocationWithEnemy(*enemy);
}

void RangedChargeAbilityInputHandler::UpdateTargetLocationWithEnemy(const SceneObject& enemy) {
    const Vec3 direction = Normalize(enemy.GetPosition() - PlayerPosition());
    // Differs from the base class by raising the preparing target to muzzle height above the
    // enemy's position.
    UpdateTargetLocation(enemy.GetPosition() + GetAimHeight(), direction);
}

// Uses _location, which the last aim update set, so the shot goes to the end of the range rather
// than stopping at the enemy.
void RangedChargeAbilityInputHandler::OnHitEvent() {
    Apply(_location);
    EndAbility();
}

}  // namespace game
