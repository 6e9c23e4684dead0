/*
 * Implements the input handlers that cast on the player, on a single character or on a point of
 * the ground. HandleInput turns gestures into a cast or into flags. For self-target and Whirlwind
 * it only records readiness, and the cast itself happens in Update; the other two cast straight
 * from the event. Where a refused cast must end the handler, FinishIfRefused follows the request.
 */
#include "characters/abilities/input/TargetInputHandlers.h"

#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/stats/BaseStatsComponent.h"
#include "shell/util/development/DebugSystem.h"

namespace game {

static const InputHandlerAttribute bindings[] = {
    InputHandlerAttribute::Of<SelfTargetAbilityInputHandler>(eInputMode::SelfTarget, {}),
    InputHandlerAttribute::Of<SingleTargetAbilityInputHandler>(eInputMode::SingleTarget, {}),
    InputHandlerAttribute::Of<SingularityAbilityInputHandler>(eInputMode::Singularity, {}),
    InputHandlerAttribute::Of<WhirlwindAbilityInputHandler>(eInputMode::Whirlwind, {.DoesIgnoreHitEvent = true})};

/// Casts on the player wait until a drag from the character ends. Returns true if the cast may begin after this event.
static bool IsReadyAfter(const InputEvent& event, bool wasReady) {
    // Readiness is kept between events: a drag start clears it, drag updates leave it cleared, and
    // the drag's end or the end of a two-finger touch restores it.
    if (wasReady) return !event.As<DragFromPlayerGestureStartEvent>();
    return event.As<DragFromPlayerGestureEndEvent>() || event.As<TwoFingerTouchEndEvent>();
}

// Self

bool SelfTargetAbilityInputHandler::HandleInput(const InputEvent& event) {
    _readyToCast = IsReadyAfter(event, _readyToCast);
    return true;
}

// Needs no event to cast: _readyToCast starts as true, so the first update casts unless a drag
// began before it.
void SelfTargetAbilityInputHandler::Update() {
    if (!_readyToCast) return;
    Cast(&Player(), PlayerPosition());
    _finished = true;
}

// Single target

void SingleTargetAbilityInputHandler::Start(PlayerController& controller) {
    AbilityInputHandler::Start(controller);
    // With an attack target the cast begins at once, and the _hasCast set by FireAt makes
    // HandleInput turn down the gestures that follow.
    if (SceneObject* target = AttackTarget()) FireAt(*target);
    DebugSystem::Log("Started");
}

// Once the handler has cast or finished, it returns false for all events. A two-finger touch
// counts by its first finger.
bool SingleTargetAbilityInputHandler::HandleInput(const InputEvent& event) {
    if (_finished || _hasCast) return false;
    if (const auto* release =
            FindFinger<TapEvent, DoubleTapEvent, TouchEndEvent, TwoFingerTouchEndEvent, DragFromPlayerGestureEndEvent>(
                event, &TwoFingerTouchEvent::finger1)) {
        // A release over nothing ends the handler without a cast, and the result is then false.
        if (release->target) FireAt(*release->target);
        else _finished = true;
        return _hasCast;
    }
    const auto* aim = FindFinger<TouchStartEvent, TouchUpdateEvent, TwoFingerTouchStartEvent, TwoFingerTouchUpdateEvent,
                                 DragFromPlayerGestureStartEvent, DragFromPlayerGestureUpdateEvent>(
        event, &TwoFingerTouchEvent::finger1);
    // Until the release, touching a character only turns the player toward it.
    if (aim && aim->target) FaceToward(aim->target->GetPosition(), true);
    return true;
}

void SingleTargetAbilityInputHandler::FireAt(SceneObject& target) {
    FaceToward(target.GetPosition(), true);
    // TryAbility is given just the ability's index, so the target must be set on the targeting
    // component first.
    _targetingComponent->SetAttackTarget(&target);
    _playerController->TryAbility(_ability->Index());
    _hasCast = true;
    FinishIfRefused();
}

void SingleTargetAbilityInputHandler::Update() {
    SceneObject* victim = _ability->RequestedTarget();
    // Without a requested target the handler keeps running, because there is no death to wait for.
    if (_hasCast && victim && !BaseStatsComponent::IsLiving(victim)) _finished = true;
}

void SingleTargetAbilityInputHandler::End() {
    EndAbility();
    _playerController->CancelWaitingAbility();
}

// Singularity

bool SingularityAbilityInputHandler::HandleInput(const InputEvent& event) {
    const FingerEvent* finger = FindFinger<TouchUpdateEvent, TapEvent, TouchEndEvent>(event, nullptr);
    if (!finger) return true;
    const bool isRelease = event.As<TouchEndEvent>() != nullptr;
    const eAbilityState state = _ability->State();
    if (state != eAbilityState::Inactive && state != eAbilityState::PreparingToCast) {
        // Once the ability is running, a release has no effect; a tap or a moving touch interrupts
        // it, but only in the InProgress state.
        if (isRelease || state != eAbilityState::InProgress) return true;
        _playerController->InterruptAbility();
        return false;
    }
    if (!isRelease) {
        FaceToward(finger->groundPosition, true);
        _ability->UpdatePreparingTarget(finger->groundPosition);
    }
    // A moving touch stops here after aiming; a tap goes on and so aims and casts in one event,
    // while a release casts without aiming again.
    if (event.As<TouchUpdateEvent>()) return true;
    Cast(nullptr, finger->groundPosition);
    FinishIfRefused();
    return true;
}

// Whirlwind

bool WhirlwindAbilityInputHandler::HandleInput(const InputEvent& event) {
    const auto* button = event.As<AbilityButtonEvent>();
    if (button && button->Type == AbilityButtonEvent::eType::Release) Stop();
    _readyToCast = IsReadyAfter(event, _readyToCast);
    // The result is false for every event, even for the button release that was just handled.
    return false;
}

void WhirlwindAbilityInputHandler::Stop() {
    // Set before the state check, so that after an early return Update still knows to call Stop
    // again.
    _wasReleased = true;
    // A cast that hasn't begun yet can't be interrupted, so the next update tries again.
    if (_ability->State() == eAbilityState::ReadyToCast) return;
    _playerController->InterruptAbility();
    _finished = true;
}

void WhirlwindAbilityInputHandler::Update() {
    // The release has priority: once it is recorded, Update can't reach the cast below, even if
    // none was made.
    if (_wasReleased) return Stop();
    if (!_readyToCast || _hasCast) return;
    Cast(&Player(), PlayerPosition());
    _hasCast = true;
    FinishIfRefused();
}

}  // namespace game
