// The local player's half of PlayerController: gestures and the joystick become targets and interactions.

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/CombatController.h"
#include "characters/control/ControlEvents.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/GlobalBalanceData.h"
#include "characters/input/SelectionLogic.h"
#include "characters/interaction/InteractableComponent.h"
#include "characters/locomotion/ILocomotionComponent.h"
#include "characters/state/CharacterStateHandler.h"
#include "characters/stats/ConditionComponent.h"
#include "characters/stats/IInteractable.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/contacts/Cast.h"
#include "shell/boot/Outline.h"
#include "shell/events/EventManager.h"
#include "shell/hooks/SceneHooks.h"

namespace game {

namespace {

/// How far ahead of the player the joystick puts the walk target.
constexpr float kJoystickStep = 2.5f;

eOutlineColor ColourForRange(bool isInRange) {
    return isInRange ? eOutlineColor::EnemyInRange : eOutlineColor::EnemyOutOfRange;
}

// Null when no local player exists or its object has no SelectionLogic, in which case the callers
// do nothing.
SelectionLogic* LocalSelection() {
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    return player ? player->Get<SelectionLogic>() : nullptr;
}

void StopLocalPlayer() {
    if (auto* player = PlayerManager::LocalPlayerController())
        player->TargetingComponent()->SetMovementTarget(std::nullopt);
}

}  // namespace

void PlayerController::LocalPlayerEnableNavigation() {
    if (auto* selection = LocalSelection()) selection->EnablePlayerSelectionControls();
}

// The walk is stopped here as well as the controls, so the hero doesn't carry on to a target
// chosen earlier.
void PlayerController::LocalPlayerDisableNavigation() {
    StopLocalPlayer();
    if (auto* selection = LocalSelection()) selection->DisablePlayerSelectionControls();
}

void PlayerController::LocalPlayerEnableSingleTouch() {
    if (auto* selection = LocalSelection()) selection->EnableSingleTouch();
}

void PlayerController::LocalPlayerDisableSingleTouch() {
    StopLocalPlayer();
    if (auto* selection = LocalSelection()) selection->DisableSingleTouch();
}

// An object with an InteractableComponent becomes the attack target, so the hero walks up and uses
// it on arrival. Of other objects only the present position is passed on, so a later move of
// theirs isn't followed. Without a destination or a local player nothing happens.
void PlayerController::LocalPlayerWalkTo(SceneObject* destination) {
    const PlayerController* player = PlayerManager::LocalPlayerController();
    if (!destination || !player) return;
    player->Character()->LocomotionComponent()->TouchTap();
    if (destination->Get<InteractableComponent>()) player->TargetingComponent()->SetAttackTarget(destination);
    else player->TargetingComponent()->SetMovementTarget(destination->GetPosition());
}

// The flag reaches only the campaign path; the world map path has no such choice.
void PlayerController::StopAutoPathMove(bool immediately) {
    GetSceneHooks().stopCampaignAutoPathFind(immediately);
    GetSceneHooks().stopWorldMapPath();
}

// Gestures

template <class Event>
void PlayerController::OfferToInputHandler(const Event& event) {
    // The result of Accept is dropped because these gestures have no effect of their own here:
    // without an input handler, they only reset the touch limit.
    Accept(event, SelectionLogic::DEFAULT_MAX_TOUCHES);
}

template <class Event>
void PlayerController::OfferDuringTouch(const Event& event) {
    // Passing the current limit back leaves it as it was. After OnTouchStart has set it to 1, a
    // drag update keeps it at 1, where OfferToInputHandler would raise it to the default in the
    // middle of the touch.
    Accept(event, SelectionLogic::MaxTouches());
}

// Adding and removing run through the same list, so a gesture entered here is also released again.
// Each template must be named with its event type, as the listener is found by its method pointer.
void PlayerController::ListenToInput(bool listen) {
    const auto set = [this, listen](auto method) {
        if (listen) EventManager::AddListener(this, method);
        else EventManager::RemoveListener(this, method);
    };
    set(&PlayerController::OnTouchStart);
    set(&PlayerController::OnTouchUpdate);
    set(&PlayerController::OnTouchEnd);
    set(&PlayerController::OnTap);
    set(&PlayerController::OnDragFromPlayerEnd);
    set(&PlayerController::OnJoystickAxis);
    set(&PlayerController::OfferDuringTouch<DragFromPlayerGestureStartEvent>);
    set(&PlayerController::OfferDuringTouch<DragFromPlayerGestureUpdateEvent>);
    set(&PlayerController::OfferDuringTouch<AbilityButtonEvent>);
    set(&PlayerController::OfferToInputHandler<DoubleTapEvent>);
    set(&PlayerController::OfferToInputHandler<TwoFingerTouchStartEvent>);
    set(&PlayerController::OfferToInputHandler<TwoFingerTouchUpdateEvent>);
    set(&PlayerController::OfferToInputHandler<TwoFingerTouchEndEvent>);
}

// True means that the controller itself should act on the event. It is false for players who
// aren't local and for events the input handler has consumed. The touch limit is set before the
// handler is asked, so it changes even when the handler keeps the event.
bool PlayerController::Accept(const InputEvent& event, int maxTouches) {
    if (!IsLocal()) return false;
    SelectionLogic::MaxTouches() = maxTouches;
    // The copy keeps the handler alive during the call, since handling an event may lead to
    // SetInputHandler, which drops the member's reference.
    const auto handler = _inputHandler;
    return !handler || !handler->HandleInputEvent(event);
}

// The limit of one touch lasts until an event that restores the default, such as the end of the
// touch or a tap.
void PlayerController::OnTouchStart(const TouchStartEvent& event) {
    if (Accept(event, 1)) _characterComponent->LocomotionComponent()->TouchStarted();
}

void PlayerController::OnTouchUpdate(const TouchUpdateEvent& event) {
    if (Accept(event, 1)) OnTouchUpdateOrTap(event.target.Get(), event.groundPosition, event.hasValidNavPoint, true);
}

// The self selection is hidden before Accept, so it also disappears when a handler takes the
// event.
void PlayerController::OnTouchEnd(const TouchEndEvent& event) {
    HideSelfSelection();
    if (!Accept(event, SelectionLogic::DEFAULT_MAX_TOUCHES)) return;
    // Letting go over the hero's own figure cancels the walk that the drag had set.
    if (event.target == &GetSceneObject()) _targetingComponent->SetMovementTarget(std::nullopt);
    _characterComponent->LocomotionComponent()->TouchEnded();
}

void PlayerController::OnTap(const TapEvent& event) {
    if (!Accept(event, SelectionLogic::DEFAULT_MAX_TOUCHES)) return;
    if (event.hasValidNavPoint) _characterComponent->LocomotionComponent()->TouchTap();
    OnTouchUpdateOrTap(event.target.Get(), event.groundPosition, event.hasValidNavPoint, false);
    // SelectTarget has returned without effect for the hero's own figure, so a tap on it is free
    // to mean picking up loot and standing still.
    if (event.target == &GetSceneObject()) {
        AutoPickupLoot();
        _targetingComponent->SetMovementTarget(std::nullopt);
    }
    HideSelfSelection();
}

void PlayerController::OnDragFromPlayerEnd(const DragFromPlayerGestureEndEvent& event) {
    HideSelfSelection();
    OfferToInputHandler(event);
}

// A tap on an object selects it. Everything else leads to the ground under the finger, and only a
// tap asks for the marker there, as a drag would place it anew with each update.
void PlayerController::OnTouchUpdateOrTap(SceneObject* target, const Vec3& groundPosition, bool hasValidNavPoint,
                                          bool isTouchUpdateEvent) {
    StopAutoPathMove(false);
    if (target && !isTouchUpdateEvent) return SelectTarget(*target);
    // Dragging over a character doesn't make a ranged player walk to it.
    if (hasValidNavPoint && target && _combatController->IsRanged()) return;

    // This comes before the check of the nav point, so a tap on unreachable ground ends the chase
    // even though no walk begins.
    if (_targetingComponent->AttackTarget()) DropTarget();
    if (!hasValidNavPoint) return;
    _targetingComponent->SetMovementTarget(groundPosition, true, !isTouchUpdateEvent);
    EventManager::Raise(OnImmediatelyInteractEvent{.player = &GetSceneObject()});
}

// Sorts a tapped object into one of four cases: a thing that can be used, an enemy, a usable
// figure or another player. For the rest it returns without raising the event.
void PlayerController::SelectTarget(SceneObject& target) {
    OnImmediatelyInteractEvent event{.player = &GetSceneObject()};
    const auto* character = target.Get<CharacterComponent>();
    const auto* stats = target.Get<IInteractable>();
    const auto* interactable = stats ? stats->Interactable() : nullptr;
    if (!character && interactable) {
        // Chests, switches and loot aren't characters that can be chased. The first tap walks there, and the next one
        // uses them.
        const Vec3 here = GetSceneObject().GetPosition();
        // Within range no walk is needed. Farther away, the hero heads for the interaction point
        // closest to where he stands now, and TryInteract refuses unless the object allows use
        // from a distance.
        if (!stats->IsInRange(&GetSceneObject()))
            _targetingComponent->SetMovementTarget(interactable->GetClosestInteractionPoint(here));
        TryInteract(target);
        return EventManager::Raise(event);
    }
    // The model is required because the team is read from it.
    if (!character || !character->Model() || character == Character()) return;

    const eTeamId team = character->Model()->team;
    // Enmity is tested before the team, so a hostile player is attacked and not greeted as a
    // fellow player.
    if (_characterComponent->IsEnemyOf(target)) {
        Attack(target);
    } else if (team == eTeamId::Interactable) {
        // A figure out of range is walked up to and used on arrival, since a tap without an effect looks like a fault.
        if (!TryInteract(target)) _targetingComponent->SetAttackTarget(&target);
    } else if (team == eTeamId::Player) {
        // Only for another player does the event name its target; the other cases leave the field
        // empty, and listeners can tell them apart by it.
        event.interactable = &target;
        TryInteract(target);
    } else {
        return;
    }
    EventManager::Raise(event);
}

void PlayerController::Attack(SceneObject& enemy) {
    _targetingComponent->SetAttackTarget(&enemy);
    // Colours the outline at once, without waiting for SlowUpdate. With no current handler the
    // colour stays as it is.
    if (auto* handler = _characterComponent->CurrentHandler())
        SetOutlineColor(ColourForRange(handler->IsInRangeOfTarget()));
    // The chase does the walking; this only puts the marker under the enemy.
    if (_combatController->IsMelee()) _targetingComponent->SetMovementTarget(enemy.GetPosition(), false, true);
}

// Returns false if the target can't be used or is too far away, which SelectTarget takes as the
// sign to walk up to a figure. With interactOnTap the distance doesn't matter.
bool PlayerController::TryInteract(SceneObject& target) {
    const auto* interactable = target.Get<InteractableComponent>();
    auto* stats = target.Get<IInteractable>();
    if (!interactable || !stats) return false;
    if (!interactable->interactOnTap && !stats->IsInRange(&GetSceneObject())) return false;
    stats->Interact(&GetSceneObject());
    return true;
}

// The joystick doesn't go through Accept: an active input handler blocks it entirely, and the
// touch limit isn't changed. A centred stick is ignored and doesn't cancel, so the hero finishes
// the last step.
void PlayerController::OnJoystickAxis(const JoystickAxisEvent& evt) {
    if ((evt.XAxis == 0 && evt.YAxis == 0) || _inputHandler || !IsLocal()) return;
    const auto* conditions = GetSceneObject().Get<ConditionComponent>();
    const Camera* camera = Camera::GetMain();
    if (!conditions || !conditions->CanMove() || !camera) return;

    const SceneObject& eye = camera->GetSceneObject();
    // The camera looks down at an angle, so the height is removed before normalizing. The length
    // of the push drops out too: axes of (0, 0.2) and (0, 1) both put the target 2.5 ahead.
    Vec3 direction = eye.GetForward() * evt.YAxis + eye.GetRight() * evt.XAxis;
    direction.y = 0;
    const Vec3 target = GetSceneObject().GetPosition() + Normalize(direction) * kJoystickStep;
    _targetingComponent->SetMovementTarget(target, true, false);
}

void PlayerController::AutoPickupLoot() {
    const float radius = GlobalBalanceData::Instance().selfSelectRadius;
    const auto colliders = FindColliders(GetSceneObject().GetPosition(), radius, GetLayerMask({"Interactable"}));
    // Picking up one object may destroy others of the list.
    for (const auto& collider : std::vector<Ref<Collider>>(colliders.begin(), colliders.end())) {
        // A Ref to a collider destroyed by an earlier pickup tests false and is skipped, as is
        // anything without IAutoPickup.
        if (auto* loot = collider ? collider->GetSceneObject().Get<IAutoPickup>() : nullptr) loot->AutoPickup(*this);
    }
}

// The new handler is stored before the old one's End runs, and starts only after it. Null just
// ends the current handler, and passing the same one again ends and restarts it.
void PlayerController::SetInputHandler(std::shared_ptr<IPlayerInputHandler> handler) {
    if (const auto ending = std::exchange(_inputHandler, handler)) ending->End();
    if (handler) handler->Start(*this);
}

void PlayerController::TryAbility(int index) {
    if (SceneObject* target = _targetingComponent->AttackTarget()) CastAbility(index, target, target->GetPosition());
}

// The local copy keeps the handler alive if its own Update replaces it. A handler that wants to be
// removed is ended without a further update.
void PlayerController::UpdateInputHandler() {
    const auto handler = _inputHandler;
    if (!handler) return;
    if (handler->ShouldBeRemoved()) SetInputHandler(nullptr);
    else handler->Update();
}

// The attack target and its outline

void PlayerController::DropTarget() {
    _targetingComponent->SetAttackTarget(nullptr);
}

// Both arguments are ignored, so this must be subscribed only to the death of the current target;
// otherwise the death of a former one would end the attack.
void PlayerController::OnAttackTargetDeath(SceneObject*, bool) {
    DropTarget();
}

// The outline begins as in range, and Attack or SlowUpdate then corrects it to the real distance.
void PlayerController::UpdateAttackReticle(SceneObject* target) {
    if (IsLocal()) SetOutlineTarget(target, eOutlineColor::EnemyInRange);
}

void PlayerController::SlowUpdate() {
    CharacterStateHandler* handler = _characterComponent->CurrentHandler();
    if (!_targetingComponent->AttackTarget() || !handler || !IsLocal()) return;
    const eOutlineColor colour = GetOutlineColor();
    // Only the two range colours are swapped for each other, so an outline that was given another
    // colour keeps it.
    if (colour == eOutlineColor::EnemyInRange || colour == eOutlineColor::EnemyOutOfRange)
        SetOutlineColor(ColourForRange(handler->CachedIsInRange()));
}

}  // namespace game
