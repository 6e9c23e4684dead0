/*
 * Holds what the handlers of all character states share, and the table that tells which handler
 * type belongs to a state. Attribute objects fill the table, and GetHandlerType reads it. While a
 * handler is active, Update keeps the maximum speed in line with whether the character can move.
 * Move orders that come at a bad moment are stored by TryMove and issued again by
 * CheckMovementInterrupts once the handler permits it.
 */
#include "characters/state/CharacterStateHandler.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/CombatController.h"
#include "characters/control/PlayerController.h"
#include "characters/locomotion/ILocomotionComponent.h"
#include "characters/moves/animation/CampaignMoveController.h"
#include "characters/stats/ConditionComponent.h"
#include "characters/stats/IInteractable.h"
#include "engine/frame/Clock.h"
#include "realtime/Replication.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/util/geometry/GeometryUtils.h"

#include <map>
#include <stdexcept>

namespace game {

using enum eCampaignCharacterState;

/// Filled before main, and constant from then on.
static std::map<eCampaignCharacterState, StateHandlerType>& HandlerTypes() {
    // Created at the first call, so attribute objects in other source files can register before
    // this file's own statics are ready.
    static std::map<eCampaignCharacterState, StateHandlerType> types;
    return types;
}

CharacterStateHandlerAttribute::CharacterStateHandlerAttribute(eCampaignCharacterState stateToHandle,
                                                               StateHandlerType type) {
    // emplace keeps an existing entry, so a second handler for the same state has no effect.
    HandlerTypes().emplace(stateToHandle, type);
}

StateHandlerType CharacterStateHandlerAttribute::GetHandlerType(eCampaignCharacterState state) {
    const auto found = HandlerTypes().find(state);
    if (found == HandlerTypes().end()) throw std::logic_error("No handler for the character state " + ToText(state));
    return found->second;
}

void CharacterStateHandler::Reset() {
    *this = CharacterStateHandler();
}

void CharacterStateHandler::Begin(eCampaignCharacterState) {
    // Gives Update a speed to restore even if the character is rooted from the first frame of the
    // state.
    _previousMaxSpeed = GetModelSpeed();
    IsPlayer = dynamic_cast<PlayerController*>(Controller.Get()) != nullptr;
}

void CharacterStateHandler::End(eCampaignCharacterState) {
    // Tells code of this handler that is still running, such as an Update that has just changed
    // the state, to stop.
    IsFinished = true;
}

void CharacterStateHandler::Update() {
    _isRangeCacheValid = false;
    if (!Locomotion) return;
    CheckMovementInterrupts();

    if (Character->UpdateSpeedEachFrame) Locomotion->SetMaxSpeed(GetModelSpeed());
    const float speed = Locomotion->MaxSpeed();
    // A maximum speed of 5 is remembered and set to 0 once the character can't move. In later
    // frames the speed is already 0, so the remembered 5 isn't overwritten, and it returns when
    // the character can move again.
    if (Conditions->CanMove()) {
        if (speed == 0) Locomotion->SetMaxSpeed(_previousMaxSpeed);
    } else if (speed > 0) {
        _previousMaxSpeed = speed;
        Locomotion->SetMaxSpeed(0);
    }
}

void CharacterStateHandler::IssueMoveCommand(const Vec3& position) {
    // An order to a point that is too near is dropped before it can interrupt the current state.
    if (Locomotion->IsTooShort(position - GetPosition())) return;
    if (Character->State() != Move) SetState(Move);
    Locomotion->SetDestination(position);
    Character->LastMoveCommandTimestamp = float(GetClock().time);
}

// The argument isn't used: an attack begins with ChaseTarget, which works with the target held
// elsewhere. A character that is attacking already isn't disturbed.
void CharacterStateHandler::IssueAttackCommand(SceneObject*) {
    if (!Character->IsAttacking()) SetState(ChaseTarget);
}

// Returns true if the caller may move the character at once. Otherwise the position is stored, and
// a later order replaces an earlier one.
bool CharacterStateHandler::TryMove(const Vec3& position) {
    if (_canInterruptMove) return true;
    _shouldMoveInterrupt = true;
    _moveInterruptPosition = position;
    return false;
}

// Returns true only if a stored order has been issued; the state may have changed by then, so
// callers should stop their own work.
bool CharacterStateHandler::CheckMovementInterrupts() {
    if (!_shouldMoveInterrupt || !_canInterruptMove) return false;
    Character->IssueMoveCommand(_moveInterruptPosition);
    _shouldMoveInterrupt = false;
    return true;
}

bool CharacterStateHandler::IsInRangeOfTarget() {
    SceneObject* target = Targeting->AttackTarget();
    _cachedIsInRange = target && CanReach(*target);
    _isRangeCacheValid = true;
    return _cachedIsInRange;
}

// Enemies are measured by the weapon's range, and ranged attackers also need a free line of sight.
// Anything else is in reach only if it is an interactable that says so, and without Combat no
// enemy is.
bool CharacterStateHandler::CanReach(SceneObject& target) const {
    if (Character->IsEnemyOf(target)) {
        if (!Combat || !Combat->IsInRange(target)) return false;
        return !Combat->IsRanged() || Combat->HasLineOfSight(target.GetPosition(), &target, true);
    }
    auto* interactable = target.Get<IInteractable>();
    return interactable && interactable->IsInRange(&Character->GetSceneObject());
}

void CharacterStateHandler::FaceToward(const Vec3& position, bool instant) {
    SceneObject& object = Character->GetSceneObject();
    // Leaves out the height, so the character stays upright when the target stands higher or
    // lower.
    const Vec3 direction = GameUtils::SubXZ(position, object.GetPosition());
    // A character that casts on itself keeps its facing.
    if (direction == Vec3(0)) return;
    const Quat goal = LookRotation(direction);
    if (instant) return object.SetRotation(goal);
    // The locomotion's angular speed is 0 while the character is rooted.
    const float rate = Conditions->CanMove() ? Locomotion->AngularSpeed() : GetModelSpeed();
    // Covers a share of the remaining turn in each frame: a rate of 5 and a frame of 0.02 give a
    // tenth. The turn therefore slows down as it nears the goal.
    object.SetRotation(Lerp(object.GetRotation(), goal, rate * GetClock().delta));
}

void CharacterStateHandler::SetState(eCampaignCharacterState state) {
    Character->ChangeState(state);
}

void CharacterStateHandler::SetDesiredAnimationState(CombatantMoveState state) {
    if (MoveController) MoveController->SetDesiredState(state);
}

void CharacterStateHandler::PostAnimationSound(const std::string& animation, bool play) const {
    const CharacterModel* model = Character ? Character->Model() : nullptr;
    if (model && !model->audioName.empty()) CorvaneAudio::PostCharacterAnimation(model->audioName, animation, play);
}

bool CharacterStateHandler::IsCharacterMoving() const {
    // The small threshold keeps leftover drift from counting as movement.
    return glm::length(Locomotion->Velocity()) > 0.01f;
}

// The position is ignored here; only the angular speed is set, and it takes the model's walking
// speed as its value.
void CharacterStateHandler::UpdateRotationGoal(const Vec3&) {
    Locomotion->SetAngularSpeed(GetModelSpeed());
}

Vec3 CharacterStateHandler::GetPosition() const {
    return Character->GetSceneObject().GetPosition();
}

PlayerController* CharacterStateHandler::GetPlayer() const {
    // The static cast is valid because Begin has set IsPlayer by a dynamic cast of the same
    // controller.
    return IsPlayer ? static_cast<PlayerController*>(Controller.Get()) : nullptr;
}

// Gives 0 as long as there is no character or no model.
float CharacterStateHandler::GetModelSpeed() const {
    return Character && Character->Model() ? Character->Model()->speed : 0;
}

}  // namespace game
