/*
 * Measures how long a touch is held and passes that time to the character when the charge is
 * fired. The charge starts in Start, against the current attack target, and is fired by the end of
 * the touch or on reaching the attack's maximum time.
 */
#include "characters/abilities/input/ChargeAttackInputHandler.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/data/AutoAttackSetModel.h"
#include "engine/frame/Clock.h"

namespace game {

void ChargeAttackInputHandler::Start(PlayerController& controller) {
    _playerController = &controller;
    BeginCharging();
}

void ChargeAttackInputHandler::BeginCharging() {
    _timeHeld = 0;
    SceneObject* target = _playerController->TargetingComponent()->AttackTarget();
    // _chargeStarted stays false, so events pass on to others, but the end of the touch still
    // finishes the handler.
    if (!target) return;
    _chargeStarted = true;
    _attack = _playerController->Character()->StartChargeAttack(target, this);
}

void ChargeAttackInputHandler::EndCharging() {
    _playerController->Character()->FireChargeAttack(_timeHeld);
}

bool ChargeAttackInputHandler::HandleInputEvent(const InputEvent& event) {
    if (event.As<TouchEndEvent>()) {
        if (_chargeStarted) EndCharging();
        _finished = true;
    }
    return _chargeStarted;
}

void ChargeAttackInputHandler::Update() {
    _timeHeld += GetClock().delta;
    // Without an attack model there is no time limit, and the charge waits for the release.
    if (_chargeStarted && _attack && _attack->fireAtMaxTime && _timeHeld > _attack->maxChargeTime) EndCharging();
}

}  // namespace game
