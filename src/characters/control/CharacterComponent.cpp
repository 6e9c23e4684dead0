/*
 * Runs a character as a state machine whose states are pooled handlers. ChangeState ends the
 * current handler, fetches another, injects the components that OnCreated looked up and begins it;
 * OnFrame then updates it, and the command methods pass their orders to it. OnSpawn binds the
 * model and the rig, and must come before anything that needs the model. Revival runs one method
 * locally and the same one on the peers. Enabled characters are also kept in a list shared by the
 * whole program.
 */
#include "characters/control/CharacterComponent.h"

#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/CombatController.h"
#include "characters/control/EnemyController.h"
#include "characters/data/CharacterModel.h"
#include "characters/data/ClassModel.h"
#include "characters/effects/EffectModel.h"
#include "characters/interaction/AnimatedInteractableComponent.h"
#include "characters/locomotion/ILocomotionComponent.h"
#include "characters/moves/animation/CampaignMoveController.h"
#include "characters/navigation/RVOController.h"
#include "characters/state/StateHandlers.h"
#include "characters/stats/ConditionComponent.h"
#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "realtime/Replication.h"
#include "shell/events/CharacterEvents.h"
#include "shell/pools/ObjectManager.h"

namespace game {

DESCRIBE_MEMBERS(CharacterComponent, UpdateSpeedEachFrame, SendPreparingAnimationEnded, OnRevive, OnReviveEnded,
                 StartChargeAttackRPC, FireChargeAttackRPC, OnReviveRPC, OnReviveEndedRPC)
DESCRIBE_MEMBERS(CharacterComponentPixie, model)

static Global<std::vector<Ref<CharacterComponent>>> enabledCharacters;

// Returns the live list, to which OnEnabled appends and from which OnDisabled erases. A loop over
// it must not enable or disable characters, as that invalidates its iterators.
const std::vector<Ref<CharacterComponent>>& CharacterComponentManager::sCharacterComponents() {
    return *enabledCharacters;
}

CharacterModel* GameUtils::GetCharacterModel(const SceneObject* object) {
    if (!object) return nullptr;
    // A character component settles the answer even before its spawn: the result is then null, and
    // the pixie is not tried.
    if (const auto* character = object->Get<CharacterComponent>()) return character->Model();
    const auto* pixie = object->Get<CharacterComponentPixie>();
    return pixie ? pixie->model.Get() : nullptr;
}

void CharacterComponent::OnCreated() {
    SceneObject& object = GetSceneObject();
    ReplicationView::Observe(*this);
    _animator = object.GetBelow<Animator>();
    _controller = object.Get<Controller>();
    if (auto* enemy = object.Get<EnemyController>()) enemy->onDestroy.Add(this, &CharacterComponent::OnEnemyKilled);
    _combatController = object.Get<game::CombatController>();
    _conditionComponent = object.Get<ConditionComponent>();
    _targetingComponent = object.Get<CharacterTargetingComponent>();
    _moveController = object.Get<CampaignMoveController>();
    _locomotionComponent = object.Get<ILocomotionComponent>();
    if (_locomotionComponent) _locomotionComponent->Initialize();
}

void CharacterComponent::OnEnabled() {
    enabledCharacters->push_back(this);
    // Effects of its previous use end. The first enabling may follow the spawn, whose effects go on.
    if (std::exchange(_wasEnabledBefore, true)) _effectReceiver.Clear();
    if (_animator) ChangeState(eCampaignCharacterState::Idle);
}

void CharacterComponent::OnFrame() {
    _effectReceiver.Update();
    // The copy keeps the handler alive if EarlyUpdate changes the state. Update is then skipped,
    // and the new handler gets its first update in the next frame.
    const auto handler = _currentHandler;
    if (!handler || handler->IsFinished) return;
    handler->EarlyUpdate();
    if (handler == _currentHandler) handler->Update();
}

void CharacterComponent::OnDisabled() {
    std::erase(*enabledCharacters, this);
    if (const auto handler = _currentHandler) handler->End(eCampaignCharacterState::Idle);
    _currentHandler = nullptr;
}

void CharacterComponent::OnSpawn(CharacterModel& model, SceneObject& skinnedRigPrefabInstance, int,
                                 bool playSpawnEffect) {
    SceneObject& object = GetSceneObject();
    _animator = skinnedRigPrefabInstance.GetBelow<Animator>(Search::All);
    _moveController->Initialize(_animator.Get());
    _conditionComponent->SetAnimator(_animator.Get());
    if (_animator) _animator->eventListener = &object;
    _characterModel = &model;

    if (_combatController) _combatController->SetAutoAttack(model.autoAttack.Get(), nullptr);
    if (model.team == eTeamId::Interactable) object.GetOrAdd<InteractableComponent>();
    if (_locomotionComponent) {
        _locomotionComponent->SetMaxSpeed(model.speed);
        _locomotionComponent->SetEnabled(true);
    }
    if (auto* agent = object.Get<RVOController>()) agent->radius = model.rvoRadius;

    // Listeners are told once the model and the speed are set, but before the spawn effect is cast
    // and Idle begins.
    EventManager::Raise(OnSpawnEvent(&object));
    if (playSpawnEffect && model.characterClass && model.characterClass->onSpawnEffect)
        model.characterClass->onSpawnEffect->CastOnSelf(object);
    ChangeState(eCampaignCharacterState::Idle);
    if (auto* box = object.Get<BoxCollider>()) {
        // Half the height as centre puts the bottom of the box at the object's origin: a
        // heightOffset of 1 gives a height of 2 and a centre at 1, so the box spans 0 to 2.
        box->size = {1, 1 + model.heightOffset, 1};
        box->centre = {0, box->size.y / 2, 0};
    }
}

void CharacterComponent::ChangeState(eCampaignCharacterState newState, bool) {
    const StateHandlerType requested = CharacterStateHandlerAttribute::GetHandlerType(newState);
    // _state is written before End runs, so that the comparison below can detect a further change
    // made by End.
    const eCampaignCharacterState previousState = std::exchange(_state, newState);
    if (const auto ending = _currentHandler; ending && !ending->IsFinished) ending->End(newState);
    _currentHandler = nullptr;

    // The old handler's End may have changed the state again.
    const auto type = _state == newState ? requested : CharacterStateHandlerAttribute::GetHandlerType(_state);
    const std::shared_ptr<CharacterStateHandler> handler = type.GetNext();
    // The handler is stored and injected before Begin, so if Begin changes the state, the nested
    // call finds it as the current one and can end it. The local pointer keeps it alive until
    // Begin returns.
    _currentHandler = handler;
    Inject(*handler);
    handler->Begin(previousState);
    if (_moveController) _moveController->SetPlaybackSpeed(1);
}

void CharacterComponent::Inject(CharacterStateHandler& handler) {
    handler.Controller = _controller;
    handler.MoveController = _moveController;
    handler.Locomotion = _locomotionComponent;
    handler.Combat = _combatController;
    handler.ViewRPC = ReplicationView::Observing(*this);
    handler.EffectReceiver = &_effectReceiver;
    handler.Conditions = _conditionComponent;
    handler.Targeting = _targetingComponent;
    handler.Character = this;
}

bool CharacterComponent::IsAttacking() const {
    return _state == eCampaignCharacterState::AttackTarget || _state == eCampaignCharacterState::ChaseTarget;
}

bool CharacterComponent::IsEnemyOf(const SceneObject& other) const {
    const auto* character = other.Get<CharacterComponent>();
    if (!Model() || !character || !character->Model()) return false;
    return TeamEnumExtensions::IsEnemy(Model()->team, character->Model()->team);
}

void CharacterComponent::IssueMoveCommand(const Vec3& position) {
    const auto handler = _currentHandler;
    if (handler && handler->TryMove(position)) handler->IssueMoveCommand(position);
}

void CharacterComponent::IssueAttackCommand(SceneObject* target) {
    if (const auto handler = _currentHandler) handler->IssueAttackCommand(target);
}

void CharacterComponent::Stop() {
    if (IsIdle()) return;
    ChangeState(eCampaignCharacterState::Idle);
    _locomotionComponent->Stop();
}

void CharacterComponent::FaceToward(const Vec3& position, bool instant) {
    if (_currentHandler) _currentHandler->FaceToward(position, instant);
}

void CharacterComponent::Interact(AnimatedInteractableComponent& interactable) {
    ChangeState(eCampaignCharacterState::Interact);
    // Begin has already run when the handler receives its interactable. The lookup gives null if
    // the state has changed again by then.
    if (auto* handler = GetStateHandler<InteractStateHandler>()) handler->Interactable = &interactable;
}

AutoAttackModel* CharacterComponent::StartChargeAttack(SceneObject* target, ChargeAttackInputHandler*) {
    // The target travels as a view id, because a pointer has no meaning on another client. The
    // result is null without an attack set.
    CallOthers(*this, "StartChargeAttackRPC", Replication::GetViewId(target));
    return _combatController->GetCurrentAttack();
}

void CharacterComponent::FireChargeAttack(float heldAmount) {
    CallOthers(*this, "FireChargeAttackRPC", heldAmount);
}

void CharacterComponent::OnRevive() {
    OnReviveRPC();
    CallOthers(*this, "OnReviveRPC");
}

void CharacterComponent::OnReviveEnded() {
    OnReviveEndedRPC();
    CallOthers(*this, "OnReviveEndedRPC");
}

void CharacterComponent::OnReviveRPC() {
    ChangeState(eCampaignCharacterState::Idle);
    // SetAttackTarget checks ownership itself, so a peer that may not decide leaves its target
    // alone here and gets the owner's ClearAttackTargetRPC instead.
    _targetingComponent->SetAttackTarget(nullptr);
    // A halo from an earlier revival that has not ended is given back first, or its reference
    // would be overwritten and it would never be returned.
    ReturnReviveHalo();
    _reviveVFX = ObjectManager::GetNext("Bundles/VFX/FX_reviveHalo", GetSceneObject().GetPosition());
}

void CharacterComponent::OnReviveEndedRPC() {
    ReturnReviveHalo();
    if (auto* collider = GetSceneObject().Get<Collider>()) collider->SetEnabled(true);
    if (_locomotionComponent) _locomotionComponent->SetEnabled(true);
}

void CharacterComponent::ReturnReviveHalo() {
    if (_reviveVFX) ObjectManager::DestroyManagedObject(_reviveVFX.Get());
    _reviveVFX = nullptr;
}

// Subscribed in OnCreated, only for objects with an EnemyController; the character's effects end
// when that controller raises onDestroy.
void CharacterComponent::OnEnemyKilled(EnemyController&) {
    _effectReceiver.Clear();
}

}  // namespace game
