#pragma once

#include "characters/abilities/AbilityModel.h"
#include "characters/control/AbilityInterfaces.h"
#include "characters/effects/EffectContext.h"

#include <memory>

namespace game {

class CharacterComponent;
class CharacterTargetingComponent;
class CombatController;
class LocomotionComponentAPP;

ENUM(eAbilityState, Inactive = 0, ReadyToCast, Casting, InProgress, OnCooldown, PreparingToCast)
/// The result of a check; ReadyToCast means success.
ENUM(eCastResult, InvalidAbility = 0, NotLearntAbility, ReadyToCast, OnCooldown, ResourcesWrong, TargetInvalid,
     TargetOutOfRange, NoPathToTarget, NotReady)

/// One ability of one character, from the aim over the cast to the end of the cooldown. Its owner calls Update every
/// frame. onEffectEvent reports each phase to effects.
///
/// A cast begins at the next Update. An instant ability then waits in Casting for the hit: the code that plays the
/// casting animation reports it with the character's CastingHitEvent.
class Ability : public Tracked, public IAbility, public IEffectAbility {
public:
    using eState = eAbilityState;
    using eCastResult = game::eCastResult;

    Ability(AbilityModel& model, SceneObject& owner, int index);

    AbilityModel& Model() const { return *_model; }
    SceneObject* Owner() const { return _owner.Get(); }
    /// Both may be null.
    StatsComponent* OwnerStats() const { return _statsComponent.Get(); }
    LocomotionComponentAPP* OwnerLocomotion() const { return _locomotionComponent.Get(); }
    /// The index in the owner's ability component.
    int Index() const { return _index; }
    eState State() const { return _state; }
    bool IsActive() const {
        return _state == eState::ReadyToCast || _state == eState::Casting || _state == eState::InProgress;
    }
    SceneObject* RequestedTarget() const { return _requestedTarget.Get(); }
    /// Seconds until the ability is available again.
    float Cooldown() const { return _remainingCooldown; }
    void SetCooldown(float seconds) { _remainingCooldown = seconds; }
    float CalculateCooldown() const { return _cooldown; }

    // Checks

    bool IsInRange(const SceneObject& target) const;
    bool IsInRange(const Vec3& position) const;
    /// Checks the ability for the owner's attack target.
    eCastResult IsAvailable();
    eCastResult IsAvailable(SceneObject* target, const std::optional<Vec3>& position);
    eCastResult IsValidTarget(SceneObject* target, const std::optional<Vec3>& position);
    eCastResult CanBeCasted(SceneObject* target, const std::optional<Vec3>& position);
    bool ShouldSustain();
    bool IsReadyToCast(SceneObject* target, const std::optional<Vec3>& position) override {
        return IsAvailable(target, position) == eCastResult::ReadyToCast;
    }

    // One use

    eCastResult Cast(SceneObject* target, const std::optional<Vec3>& position);
    void Update();
    /// Applies the hit effects again while the ability is running, as channelled abilities do.
    eCastResult ApplyHitEffects(SceneObject* target, const std::optional<Vec3>& position);
    /// Hits at the end of a cast that the player has held for actualDuration seconds.
    void FinishCastingHitEffects(float actualDuration);
    /// An interrupted ability has no cooldown.
    void End(bool wasInterrupted);
    void EndFinish() override { End(false); }
    void EndInterrupt() { End(true); }
    void OnAnimationHitEvent();
    void OnCastingInterruptEvent();
    void Reset();
    void ClearTargets();

    // The aim before a cast

    void StartPreparingToCast();
    void CancelPreparingToCast();
    void EndPreparingToCast() {}
    void UpdatePreparingTarget(const Vec3& targetPosition);
    Vec3 GetPreparingTarget() const override { return _preparingTargetPosition; }
    void UpdateAimDirection(const Vec3& direction) { _aimDirection = direction; }
    Vec3 AimDirection() const override { return _aimDirection; }

    const std::string& AbilityName() const override { return _model->abilityName; }
    void SendEffectEvent(eEffectEvent event) { onEffectEvent(event); }
    /// Creates a handler for the player's input; null if the ability needs none.
    std::shared_ptr<IPlayerInputHandler> GetInputHandler();
    /// Releases the ability's sounds. Call it before the ability is destroyed.
    void UnloadSounds();
    void ApplyTintToButton() {}

private:
    using Requirements = std::vector<Ref<AbilityRequirement>>;

    /// The failure code of the first requirement that fails, which is `preset` if the requirement sets none.
    std::optional<eCastResult> FindRefusal(const Requirements& requirements, SceneObject* target,
                                           const std::optional<Vec3>& position, eCastResult preset) const;
    float TimeSinceCast() const;
    void StartCasting();
    void UpdateProgress();
    void Hit();
    void ListenToAnimation(bool listen);
    void CastEffectModel(const EffectModel* effectModel);
    ContextHandle MakeContext(SceneObject* target, const std::optional<Vec3>& position);

    const Ref<AbilityModel> _model;
    const Ref<SceneObject> _owner;
    const int _index;
    Ref<StatsComponent> _statsComponent;
    Ref<LocomotionComponentAPP> _locomotionComponent;
    Ref<CombatController> _combatController;
    Ref<CharacterComponent> _characterComponent;

    eState _state = eState::Inactive;
    const float _cooldown;
    float _cooldownAtCast = 0;
    float _remainingCooldown = 0;
    double _castTimestamp = 0;
    float _actualDuration = 0;
    Ref<SceneObject> _requestedTarget;
    std::optional<Vec3> _requestedPosition;
    /// The context of the last effect. Its value "ActualDuration" is kept current for the effect's formulas.
    ContextHandle _context;
    Vec3 _preparingTargetPosition{0};
    Vec3 _aimDirection{0};
};

}  // namespace game
