#pragma once

#include "characters/control/AbilityInterfaces.h"
#include "characters/effects/EffectReceiver.h"
#include "characters/state/CharacterState.h"
#include "realtime/replication/IOwnerCallsOnly.h"
#include "realtime/replication/ViewId.h"
#include "shell/util/objects/BaseComponent.h"

#include <memory>

namespace engine {
class Animator;
}

namespace game {

class AnimatedInteractableComponent;
class AutoAttackModel;
class CampaignMoveController;
class CharacterModel;
class CharacterStateHandler;
class CharacterTargetingComponent;
class CombatController;
class ConditionComponent;
class Controller;
class EnemyController;
class ILocomotionComponent;

/// The hub of a character's components. It runs the character's states, and passes commands on to the current one.
class CharacterComponent : public BaseComponent,
                           public IEffectReceiverComponent,
                           public QZ::Replication::IOwnerCallsOnly {
    DESCRIBE(CharacterComponent, BaseComponent)
public:
    static constexpr std::string_view kPeerMethods =
        "StartChargeAttackRPC, FireChargeAttackRPC, OnReviveRPC, OnReviveEndedRPC";

    Delegate<void()> CastingHitEvent;
    Delegate<void()> PreparingAnimationEnded;
    Delegate<void()> CastingInterruptEvent;

    /// The model's speed is written to the locomotion in every frame.
    bool UpdateSpeedEachFrame = true;
    bool UseAdvancedLocomotionAnimation = false;
    /// The game time of the last move command that was accepted.
    float LastMoveCommandTimestamp = 0;

    /// Null before the spawn.
    CharacterModel* Model() const { return _characterModel.Get(); }
    ILocomotionComponent* LocomotionComponent() const { return _locomotionComponent.Get(); }
    CampaignMoveController* MoveController() const { return _moveController.Get(); }
    game::CombatController* CombatController() const { return _combatController.Get(); }
    CharacterTargetingComponent* TargetingComponent() const { return _targetingComponent.Get(); }
    EffectReceiver* GetEffectReceiver() override { return &_effectReceiver; }

    /// Binds the rig and the model, and enters Idle.
    void OnSpawn(CharacterModel& model, SceneObject& skinnedRigPrefabInstance, int spawnAnimationIndex,
                 bool playSpawnEffect);

    eCampaignCharacterState State() const { return _state; }
    /// A change to the current state restarts it.
    void ChangeState(eCampaignCharacterState newState, bool ignoreDeath = false);
    bool IsIdle() const { return _state == eCampaignCharacterState::Idle; }
    bool IsMoving() const { return _state == eCampaignCharacterState::Move; }
    bool IsAttacking() const;
    /// True if the other object is a character whose model is on a hostile team.
    bool IsEnemyOf(const SceneObject& other) const;
    /// Null before the spawn and while disabled.
    CharacterStateHandler* CurrentHandler() const { return _currentHandler.get(); }
    /// The current handler if it is a T, else null.
    template <class T>
    T* GetStateHandler() const {
        return dynamic_cast<T*>(CurrentHandler());
    }

    void IssueMoveCommand(const Vec3& position);
    void IssueAttackCommand(SceneObject* target);
    /// Enters Idle and stops walking. Does nothing in Idle.
    void Stop();
    void FaceToward(const Vec3& position, bool instant);
    void Interact(AnimatedInteractableComponent& interactable);

    // Abilities call these while casting. They do nothing, since characters have no casting animations.
    void StartCasting(IAbility*, int /*animationClip*/, bool /*isComplex*/) {}
    void EndCasting(IAbility*) {}
    void InterruptCasting() {}
    void StartPreparingToCast(int /*preparingAnimation*/) {}
    void StopPreparingToCast() {}
    void FireCastingHitEvent() {}
    bool IsCasting(const IAbility*) const { return false; }
    bool CanInterruptCasting() const { return true; }
    void SendPreparingAnimationEnded() { PreparingAnimationEnded(); }

    /// Sends the charge to the peers, and returns the charged attack.
    AutoAttackModel* StartChargeAttack(SceneObject* target, ChargeAttackInputHandler* inputHandler);
    void FireChargeAttack(float heldAmount);
    void StartChargeAttackRPC(QZ::Replication::ViewId) {}
    void FireChargeAttackRPC(float /*timeHeld*/) {}

    void OnRevive();
    void OnReviveEnded();
    void OnReviveRPC();
    void OnReviveEndedRPC();
    void OnDeath(SceneObject* /*dying*/, SceneObject* /*killer*/, bool /*isForcedKill*/) {}

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override { _effectReceiver.Reset(); }

private:
    void OnEnemyKilled(EnemyController& destroyed);
    void Inject(CharacterStateHandler& handler);
    void ReturnReviveHalo();

    eCampaignCharacterState _state = eCampaignCharacterState::Idle;
    /// Callers keep a copy of the pointer during the call: a handler that changes the state must not return to its pool
    /// before its own method has returned.
    std::shared_ptr<CharacterStateHandler> _currentHandler;
    EffectReceiver _effectReceiver;
    bool _wasEnabledBefore = false;

    Ref<Animator> _animator;
    Ref<Controller> _controller;
    Ref<CampaignMoveController> _moveController;
    Ref<ILocomotionComponent> _locomotionComponent;
    Ref<game::CombatController> _combatController;
    Ref<ConditionComponent> _conditionComponent;
    Ref<CharacterTargetingComponent> _targetingComponent;
    Ref<CharacterModel> _characterModel;
    Ref<SceneObject> _reviveVFX;
};

namespace CharacterComponentManager {
/// The enabled characters.
const std::vector<Ref<CharacterComponent>>& sCharacterComponents();
}  // namespace CharacterComponentManager

/// Marks the guide's pixie, which has a model but is no character.
class CharacterComponentPixie : public Component {
    DESCRIBE(CharacterComponentPixie, Component)
public:
    Ref<CharacterModel> model;
};

namespace GameUtils {
/// The model of a character or of the pixie; null for any other object.
CharacterModel* GetCharacterModel(const SceneObject* object);
}  // namespace GameUtils

}  // namespace game
