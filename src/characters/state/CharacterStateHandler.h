#pragma once

#include "characters/moves/CombatantMoveState.h"
#include "characters/state/CharacterState.h"
#include "engine/scene/SceneObject.h"
#include "shell/pools/CodeObjectManager.h"

namespace game {

class CampaignMoveController;
class CharacterComponent;
class CharacterTargetingComponent;
class CombatController;
class ConditionComponent;
class Controller;
class EffectReceiver;
class ILocomotionComponent;
class PlayerController;
class ReplicationView;

/// Carries out one state of a character, from Begin to End. The CharacterComponent borrows it from a pool and fills in
/// the references. A handler that changes the state stays valid until its own call returns.
class CharacterStateHandler : public IPoolable {
public:
    Ref<game::Controller> Controller;
    Ref<CampaignMoveController> MoveController;
    /// These three may be absent.
    Ref<ILocomotionComponent> Locomotion;
    Ref<CombatController> Combat;
    Ref<ReplicationView> ViewRPC;
    /// Owned by the character.
    game::EffectReceiver* EffectReceiver = nullptr;
    Ref<ConditionComponent> Conditions;
    Ref<CharacterComponent> Character;
    Ref<CharacterTargetingComponent> Targeting;

    /// Set by the Begin and End of this base class, which the handlers of Idle and Interact don't call.
    bool IsPlayer = false;
    bool IsFinished = false;

    void OnPoolActivate() override { Reset(); }
    virtual void Reset();
    virtual void Begin(eCampaignCharacterState previousState);
    virtual void End(eCampaignCharacterState newState);
    virtual void EarlyUpdate() {}
    /// Overrides call this first.
    virtual void Update();
    virtual void IssueMoveCommand(const Vec3& position);
    /// Starts chasing the targeting component's attack target.
    virtual void IssueAttackCommand(SceneObject* target);

    /// False if the state can't be interrupted now; the command is then replayed as soon as it can.
    bool TryMove(const Vec3& position);
    /// True if the attack target can be attacked or used from here.
    bool IsInRangeOfTarget();
    /// The same, calculated at most once a frame.
    bool CachedIsInRange() { return _isRangeCacheValid ? _cachedIsInRange : IsInRangeOfTarget(); }
    void FaceToward(const Vec3& position, bool instant);

protected:
    void SetState(eCampaignCharacterState state);
    void SetDesiredAnimationState(CombatantMoveState state);
    /// Starts or stops the model's sound for an animation, such as "Run".
    void PostAnimationSound(const std::string& animation, bool play) const;
    /// Replays a waiting move command; true if there was one.
    bool CheckMovementInterrupts();
    bool IsCharacterMoving() const;
    void UpdateRotationGoal(const Vec3& position);
    Vec3 GetPosition() const;
    /// Null unless IsPlayer.
    PlayerController* GetPlayer() const;
    float GetModelSpeed() const;

    bool _canInterruptMove = true;

private:
    bool CanReach(SceneObject& target) const;

    bool _shouldMoveInterrupt = false;
    Vec3 _moveInterruptPosition{0};
    /// The speed to restore when the character's conditions allow moving again.
    float _previousMaxSpeed = 0;
    bool _cachedIsInRange = false;
    bool _isRangeCacheValid = false;
};

/// Names the handler class of a state, as a constant of the class's source file:
///
///     static const CharacterStateHandlerAttribute handles(eCampaignCharacterState::Idle,
///                                                         StateHandlerType::Of<IdleStateHandler>());
using StateHandlerType = PooledType<CharacterStateHandler>;
class CharacterStateHandlerAttribute {
public:
    CharacterStateHandlerAttribute(eCampaignCharacterState stateToHandle, StateHandlerType type);
    /// Throws for a state without a handler class.
    static StateHandlerType GetHandlerType(eCampaignCharacterState state);
};

}  // namespace game
