/*
 * Keeps one choice, either a target or a ground position, and casts at it. The preparing animation
 * and the player's input run side by side: input before the animation's end only changes the
 * choice, and the end then casts it. If there is no valid choice by then, the handler stays and a
 * later release casts. Update keeps the character turned to the choice meanwhile.
 */
#include "characters/abilities/input/BoltAbilityInputHandler.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"

namespace game {

static const InputHandlerAttribute binding =
    InputHandlerAttribute::Of<BoltAbilityInputHandler>(eInputMode::Bolt, {.DoesHandleTargetValidation = true});

void BoltAbilityInputHandler::Start(PlayerController& controller) {
    AbilityInputHandler::Start(controller);
    _readyToCast = false;
    SceneObject* target = AttackTarget();
    // A target that was already selected becomes the first choice, so the ability can be cast
    // without further input. One that this ability can't hit is deselected.
    if (target && IsValid(target, target->GetPosition())) {
        _currentTarget = target;
        _lookTarget = target->GetPosition();
    } else if (target) {
        _targetingComponent->SetAttackTarget(nullptr);
        _targetingComponent->SetMovementTarget(std::nullopt);
    }
    _characterComponent->PreparingAnimationEnded.Add(this, &BoltAbilityInputHandler::OnPreparingAnimationEnded);
}

void BoltAbilityInputHandler::End() {
    _characterComponent->PreparingAnimationEnded.Remove(this, &BoltAbilityInputHandler::OnPreparingAnimationEnded);
}

bool BoltAbilityInputHandler::IsValid(SceneObject* target, const std::optional<Vec3>& position) const {
    return _ability->IsValidTarget(target, position) == eCastResult::ReadyToCast;
}

bool BoltAbilityInputHandler::HandleInput(const InputEvent& event) {
    // The null selector is never used here, because FingerOf reads it only for classes derived
    // from TwoFingerTouchEvent.
    const FingerEvent* choice = FindFinger<TouchUpdateEvent, TapEvent>(event, nullptr);
    if (choice) Choose(*choice);
    const bool isRelease = FindFinger<TouchEndEvent, TapEvent>(event, nullptr) != nullptr;
    // A tap counts as both choice and release, so it can choose and cast within one event.
    if (isRelease && _readyToCast) TryCasting();
    return choice || isRelease || event.As<TouchStartEvent>();
}

void BoltAbilityInputHandler::Choose(const FingerEvent& finger) {
    SceneObject* target = finger.target.Get();
    if (target && IsValid(target, target->GetPosition())) {
        _currentTarget = target;
        // Target and location exclude each other. A leftover location would be cast at if the
        // target became invalid, since TryCasting falls back to it.
        _currentTargetLocation.reset();
        _lookTarget = target->GetPosition();
    } else if (IsValid(nullptr, finger.groundPosition)) {
        _currentTarget = nullptr;
        _currentTargetLocation = _lookTarget = finger.groundPosition;
    }
}

void BoltAbilityInputHandler::Update() {
    if (_lookTarget) FaceToward(*_lookTarget, false);
    else if (_currentTarget) FaceToward(_currentTarget->GetPosition(), false);
}

void BoltAbilityInputHandler::OnPreparingAnimationEnded() {
    _readyToCast = true;
    // Unsubscribes before casting; from here on, _readyToCast lets releases cast directly.
    End();
    TryCasting();
}

void BoltAbilityInputHandler::TryCasting() {
    // A tap is followed by the end of its touch.
    if (_finished) return;
    SceneObject* target = _currentTarget.Get();
    // Checked again because the target may have moved or changed since it was chosen.
    if (target && IsValid(target, target->GetPosition())) CastAndFinish(target, target->GetPosition());
    else if (_currentTargetLocation && IsValid(nullptr, _currentTargetLocation))
        CastAndFinish(nullptr, *_currentTargetLocation);
}

void BoltAbilityInputHandler::CastAndFinish(SceneObject* target, const Vec3& location) {
    FaceToward(location, true);
    Cast(target, location);
    _finished = true;
}

}  // namespace game
