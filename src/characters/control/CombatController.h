#pragma once

#include "characters/data/ClassModel.h"
#include "characters/effects/EffectContext.h"
#include "characters/moves/animation/AnimationNames.h"
#include "shell/util/objects/BaseComponent.h"

namespace game {

class AnimationController;
class AutoAttackModel;
class AutoAttackSetModel;
class CharacterModel;
class EffectModel;
class StatsComponent;

/// An item that changes its bearer's basic attack.
class IAutoAttackSpirit {
public:
    struct AutoAttack {
        AutoAttackSetModel* attackSet = nullptr;
        EffectModel* proc = nullptr;
    };
    /// None if the spirit has no ability set.
    virtual std::optional<AutoAttack> GetAutoAttack(eClass characterClass) const = 0;

protected:
    ~IAutoAttackSpirit() = default;
};

/// The component that holds a character's spirits: its inventory.
class ISpiritHolder {
public:
    Delegate<void(const IAutoAttackSpirit&)> onAutoAttackSpiritActivated;
    Delegate<void()> onAutoAttackSpiritDeactivated;

protected:
    ~ISpiritHolder() = default;
};

/// A character's basic attack: which one is next, whom it can reach, and its effects. The attacking state opens each
/// attack with Reset- or IncrementAttackSequence, then calls StartAttack, and TryAttack at the moment of the hit.
class CombatController : public BaseComponent, public EffectEventSource {
    DESCRIBE(CombatController, BaseComponent)
public:
    enum class eCombatType { Melee = 0, Ranged };
    /// A player who comes this near to an enemy starts a battle.
    static constexpr float GAM_COMBAT_RANGE = 1.8f;

    Delegate<void()> AutoAttackChangedEvent;
    /// The animator's layer on which attacks play.
    int AnimationLayer = 0;

    void Initialize(SceneObject* muzzleParentTransform, CharacterModel& character, uint32_t attackLayerMask);
    /// The proc, if any, is cast on the character itself.
    void SetAutoAttack(AutoAttackSetModel* attackSet, EffectModel* autoAttackProc);
    void ActivateSpirit(const IAutoAttackSpirit& spirit);
    void DeactivateSpirit();

    AutoAttackSetModel* AttackSet() const { return _attackSet.Get(); }
    ClassModel* CharacterClass() const;
    StatsComponent* GetStatsComponent() const;
    bool IsMelee() const { return _combatType == eCombatType::Melee; }
    bool IsRanged() const { return _combatType == eCombatType::Ranged; }
    /// The range of the model's own attack set, even while a spirit's set is used.
    float AttackRange() const;
    float AttackRangeSq() const { return AttackRange() * AttackRange(); }
    float AttackMovementSlowFactor() const;
    bool CanMoveAndAttack() const { return AttackMovementSlowFactor() > 0; }
    bool CanChargeAttack() const;
    /// Attacks are cast without sound while this counter is above 0.
    int ShouldMuteAutoAttackSounds() const { return _shouldMuteAutoAttackSounds; }
    void SetShouldMuteAutoAttackSounds(int count) { _shouldMuteAutoAttackSounds = std::max(count, 0); }

    /// These three give null if the set has no attacks.
    AutoAttackModel* GetCurrentAttack() const;
    AutoAttackModel* ResetAttackSequence();
    AutoAttackModel* IncrementAttackSequence();
    void StartAttack(SceneObject* target);
    /// Deals the current attack's hit, once.
    void TryAttack(SceneObject* target);
    void CancelAttack() { SendEffectEvent(eEffectEvent::AutoAttackCancel); }
    bool HasAttackHit() const { return _hasAttackHit; }
    /// For an event of the attack's animation: the next attack may begin.
    void AllowCombo() { _canInterruptCombo = true; }
    bool CanInterruptCombo() const { return _canInterruptCombo; }
    /// The time of an event in the clip that the layer plays; 1 without a clip.
    float GetCurrentAttackEvent(eAnimationEvent evt, int layer) const;

    void StartChargeAttack(SceneObject* target);
    void ChargeAttack(SceneObject* target, float timeHeld);
    void CancelChargeAttack() { SendEffectEvent(eEffectEvent::ChargeAttackCancel); }
    void SendEffectEvent(eEffectEvent evt) { onEffectEvent(evt); }

    /// Ranges count on the ground plane, from body to body.
    bool IsInRange(const SceneObject& target, float range) const;
    bool IsInRange(const SceneObject& target) const { return IsInRange(target, AttackRange()); }
    bool IsInCombatRange(const SceneObject& target) const { return IsInRange(target, GAM_COMBAT_RANGE); }
    bool HasLineOfSight(const Vec3& to, const SceneObject* ignore, bool ignoreOpponents) const;
    SceneObject* GetCurrentTarget() const;
    /// The targets that a melee attack hits, the current target first.
    std::vector<Ref<SceneObject>> GetMeleeTargets() const;
    /// Ignores destructible props.
    SceneObject* GetAnyTargetInRange() const;

    /// The number of living characters whose attack target is this one.
    int EnemiesAttackingMe() const;
    void OnStartAttack(SceneObject& attacker);
    void OnStopAttack(SceneObject& attacker);

private:
    AutoAttackModel* OpenAttack(int comboIndex);
    ContextHandle MakeContext(SceneObject* target);
    void CastAttack(const AutoAttackModel& attack, SceneObject* target, float attackLength);
    void HitMeleeTargets(const AutoAttackModel& attack);
    std::vector<SceneObject*> FindObjectsInCone() const;

    Ref<CharacterModel> _characterModel;
    Ref<AnimationController> _animController;
    Ref<AutoAttackSetModel> _attackSet;
    eCombatType _combatType = eCombatType::Melee;
    uint32_t _attackLayerMask = 0;
    int _currentAttackIndex = 0;
    bool _canInterruptCombo = false;
    bool _hasAttackHit = false;
    /// Destroyed characters are only removed when the next attacker is added.
    std::vector<Ref<SceneObject>> _attackers;
    int _shouldMuteAutoAttackSounds = 0;
};

}  // namespace game
