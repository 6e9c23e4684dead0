/*
 * Connects the derived input handlers to the player they act for. Start caches the controller, its
 * components and the muzzle bone, and the other helpers rely on these, so Start has to run before
 * them. Requests go through the controller and name the ability by its index.
 */
#include "characters/abilities/input/AbilityInputHandler.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/PlayerController.h"
#include "shell/util/objects/GameUtils.h"

namespace game {

void AbilityInputHandler::Start(PlayerController& controller) {
    _playerController = &controller;
    _characterComponent = controller.Character();
    _targetingComponent = controller.TargetingComponent();
    _muzzle = GameUtils::SearchHierarchyForBone(controller.SkinnedRigPrefab(), "muzzle");
}

SceneObject& AbilityInputHandler::Player() const {
    return _playerController->GetSceneObject();
}

Vec3 AbilityInputHandler::MuzzlePosition() const {
    return _muzzle ? _muzzle->GetPosition() : PlayerPosition();
}

SceneObject* AbilityInputHandler::AttackTarget() const {
    return _targetingComponent->AttackTarget();
}

void AbilityInputHandler::FaceToward(const Vec3& position, bool instant) const {
    _characterComponent->FaceToward(position, instant);
}

void AbilityInputHandler::Cast(SceneObject* target, const std::optional<Vec3>& position) const {
    _playerController->CastAbility(_ability->Index(), target, position);
}

// Passes no target, so a hit is described by its position alone.
void AbilityInputHandler::Apply(const Vec3& position) const {
    _playerController->ApplyAbility(_ability->Index(), nullptr, position);
}

void AbilityInputHandler::FinishAtEnd(eEffectEvent event) {
    // An interrupted ability may send no AbilityEnd, and the handler would never finish.
    if (event == eEffectEvent::AbilityEnd || event == eEffectEvent::AbilityInterrupt) _finished = true;
}

// Leaves _finished alone: a handler that also wants to be removed has to set that itself.
void AbilityInputHandler::EndAbility() const {
    // Another ability may have taken the slot.
    if (_ability) _playerController->EndAbility(_ability->Index());
}

}  // namespace game
