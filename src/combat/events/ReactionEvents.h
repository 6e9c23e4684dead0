#pragma once

#include "characters/moves/events/CombatEvents.h"
#include "combat/events/CombatEvent.h"
#include "combat/fighter/CombatantAttributes.h"
#include "combat/fighter/ImpactData.h"
#include "combat/fighter/TeamData.h"

/// The kinds of effect that a skill, an impact or a sync event has on a fighter.
namespace game {

using MoveEditor::eReactionType;

ENUM(eDamageEffectType, None, Poisoning, Bleeding, Fire)
ENUM(eHealEffectType, None, Absorb, HpRecover)
ENUM(eTipsEffectType, None, ImmuneDebuff, ImmuneControl, ImmunePhysicalAttack, ImmuneMagicAttack, ImmuneImpact,
     ReflectDebuff, ControlFailed)

/// A blow that the target reacts to. With the timing HIT_QUEUE it stands for all hits of a skill, and is split hit by
/// hit.
struct ReactionEffectEvent : CombatEffectEvent {
    /// The hits that were split off so far.
    int32_t Times = -1;
    int32_t TotalDamage = -1;
    /// The damage, and the number to show for it, that isn't split off yet.
    int32_t Damage = -1;
    int32_t TotalShow = -1;
    int32_t Show = -1;
    int32_t Shield = -1;
    eReactionType Reaction = eReactionType::Hit;
    bool ImmuneReactionEffect = false;
    bool IsMiss = false;
    bool IsCritical = false;
    bool IsAbsorb = false;
    /// A combo skill follows on this reaction.
    bool WillBeCombo = false;
    /// On a split hit: it plays the server's reaction. On the queue: one of its hits has (EffectPlayed).
    bool PlayEffect = false;

    ReactionEffectEvent() : CombatEffectEvent(eCombatEffectType::REACTION) {}
    bool Parse(const Value& entry) override;

    int32_t TotalTimes() const { return totalTimes; }
    /// A miss is never split.
    void SetTotalTimes(int32_t times) { totalTimes = IsMiss ? std::min(times, 1) : times; }
    bool IsBlocked() const { return Damage <= 0 && !IsMiss && !IsAbsorb; }
    bool IsFirst() const { return Times == 1; }
    bool IsLast() const { return Times == totalTimes; }

    /// The next hit, with this share of the total damage. Null if this is no queue, or it is used up.
    std::shared_ptr<ReactionEffectEvent> Split(float rating);
    /// Decides whether a split hit plays the server's reaction or the move's default. The last hit plays it if no other
    /// has.
    void Hit(bool use_effect_action, eReactionType default_reaction);
    /// The timings whose children move from the queue to this split hit.
    std::vector<eCombatEventTiming> TransferChildren() const;

private:
    int32_t totalTimes = -1;
};

struct DamageEffectEvent : CombatEffectEvent {
    int32_t Damage = -1;
    int32_t Show = -1;
    bool Critical = false;
    eDamageEffectType DamageType = eDamageEffectType::None;

    DamageEffectEvent() : CombatEffectEvent(eCombatEffectType::DAMAGE) {}
    bool Parse(const Value& entry) override;
};

struct HealEffectEvent : CombatEffectEvent {
    int32_t Heal = -1;
    int32_t Show = -1;
    eHealEffectType HealType = eHealEffectType::None;

    HealEffectEvent() : CombatEffectEvent(eCombatEffectType::HEAL) {}
    bool Parse(const Value& entry) override;
};

struct ShieldEffectEvent : CombatEffectEvent {
    int32_t Shield = -1;

    ShieldEffectEvent() : CombatEffectEvent(eCombatEffectType::SHIELD) {}
    bool Parse(const Value& entry) override;
};

/// A word above the target's head, such as "immune".
struct TipsEffectEvent : CombatEffectEvent {
    eTipsEffectType TipsType = eTipsEffectType::None;
    int32_t SourceImpactId = -1;
    int32_t TargetImpactId = -1;

    TipsEffectEvent() : CombatEffectEvent(eCombatEffectType::TIPS) {}
    bool Parse(const Value& entry) override;
};

struct AttributesEffectEvent : CombatEffectEvent {
    /// The values that have changed.
    CombatantAttributes Attributes;

    AttributesEffectEvent() : CombatEffectEvent(eCombatEffectType::ATTRIBUTES) {}
    bool Parse(const Value& entry) override;
};

/// Base of the effects that start and end an impact.
struct ImpactEffectEvent : CombatEffectEvent {
    game::ImpactData ImpactData;

    using CombatEffectEvent::CombatEffectEvent;
    bool Parse(const Value& entry) override;
    int32_t ImpactId() const { return ImpactData.ImpactId; }
};

struct ImpactActiveEffectEvent : ImpactEffectEvent {
    ImpactActiveEffectEvent() : ImpactEffectEvent(eCombatEffectType::IMPACT_ACTIVE) {}
};

struct ImpactFadeoutEffectEvent : ImpactEffectEvent {
    /// Not read from the entry.
    CombatantAttributes Attributes;

    ImpactFadeoutEffectEvent() : ImpactEffectEvent(eCombatEffectType::IMPACT_FADEOUT) {}
};

struct AddCombatantEffectEvent : CombatEffectEvent {
    CombatantData Data;
    CombatantAttributes Attributes;

    AddCombatantEffectEvent() : CombatEffectEvent(eCombatEffectType::Add_COMBATANT) {}
    bool Parse(const Value& entry) override;
};

struct RemoveCombatantEffectEvent : CombatEffectEvent {
    CombatantIndex RemoveIndex;

    RemoveCombatantEffectEvent() : CombatEffectEvent(eCombatEffectType::REMOVE_COMBATANT) {}
    bool Parse(const Value& entry) override;
};

struct ReviveEffectEvent : CombatEffectEvent {
    ReviveEffectEvent() : CombatEffectEvent(eCombatEffectType::REVIVE) {}
};

/// Takes a fallen fighter off the stage for good.
struct ExileEffectEvent : CombatEffectEvent {
    ExileEffectEvent() : CombatEffectEvent(eCombatEffectType::EXILE) {}
};

/// Breaks off the wind-up of a manual skill.
struct BreakEffectEvent : CombatEffectEvent {
    BreakEffectEvent() : CombatEffectEvent(eCombatEffectType::BREAK_MANUAL_SKILL) {}
};

}  // namespace game
