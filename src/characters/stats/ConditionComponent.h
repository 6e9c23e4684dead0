#pragma once

#include "characters/effects/EffectReceiver.h"
#include "characters/stats/StackConditions.h"
#include "shell/util/objects/BaseComponent.h"

#include <set>

namespace engine {
class Animator;
}

namespace game {

class EffectDoT;

/// Knows what a character can do under its current conditions, and counts its buffs and damage over time.
class ConditionComponent : public BaseComponent, public IEffectReceiverComponent {
    DESCRIBE(ConditionComponent, BaseComponent)
public:
    using eCondition = game::eCondition;

    // Everything is forbidden before the first UpdateFlags.
    bool CanMove() const { return hasFlags && !IsStunned() && !IsFrozen() && !IsRooted(); }
    bool CanUseCombat() const { return hasFlags && !IsStunned() && !IsFrozen() && !IsAfraid() && !IsInterrupted(); }
    bool CanUseAbilities() const { return CanUseCombat() && !IsSilenced(); }

    bool IsStunned() const { return Has(eCondition::Stun); }
    bool IsRooted() const { return Has(eCondition::Root); }
    bool IsAfraid() const { return Has(eCondition::Fear); }
    bool IsSilenced() const { return Has(eCondition::Silence); }
    /// The character takes no damage, healing or new effects.
    bool IsImmune() const { return Has(eCondition::Immune); }
    bool IsInterrupted() const { return Has(eCondition::Interrupt); }
    bool IsFrozen() const { return Has(eCondition::Frozen); }

    EffectReceiver* GetEffectReceiver() override { return &effectReceiver; }
    /// Recalculates the flags from the running effects.
    void UpdateFlags();
    /// Ends all conditions, buffs and damage over time.
    void Clear();
    void RemoveVFX();

    void SetAnimator(Animator* animator);
    /// The animator's layer "Root", or -1.
    int RootLayerIndex() const { return rootLayerIndex; }

    /// False on an object without stats, for which the functions below return 0.
    bool HasBuffs() const { return !buffs.empty(); }
    void StartBuff(eManagedBuffType type, int stacks);
    void StopBuff(eManagedBuffType type, int stacks) { StartBuff(type, -stacks); }
    int GetStacksOfBuff(eManagedBuffType type) const;

    void UpdateDoTStacks(eDoTType type);
    /// The highest number of stacks of one active effect of this type.
    int GetDoTStacksOfType(eDoTType type) const;
    EffectDoT* FindDot(const SceneObject* owner, eDoTType type, const EffectDoT* ignore) const;

    void OnEnabled() override { CreateCounters(); }
    void OnFrame() override { effectReceiver.Update(); }
    void OnLateFrame() override;
    void OnDestroyed() override { effectReceiver.Reset(); }

private:
    static unsigned Bit(eCondition condition) { return 1u << static_cast<unsigned>(condition); }
    bool Has(eCondition condition) const { return conditions & Bit(condition); }
    /// Creates the counters as soon as the object has stats, and only once: running effects need the same counters when
    /// they end.
    void CreateCounters();
    void UpdateVFX();
    void SwitchVFX(eCondition condition);

    EffectReceiver effectReceiver;
    unsigned conditions = 0;
    bool hasFlags = false;
    std::map<eManagedBuffType, BuffCondition> buffs;
    std::map<eDoTType, DoTCondition> dots;
    EffectHandle conditionVFX;
    eCondition currentVFXCondition = eCondition::Stun;
    int rootLayerIndex = -1;
};

}  // namespace game
