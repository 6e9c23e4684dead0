#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"

namespace game {

ENUM(StatModifierTypes, fury = 0, bleed, health_steal, health_gain, mana_steal, mana_gain, revive, heal, regen,
     armor_break, armor_up, health_bonus, crit_chance, crit_damage, stun, hit_stun, disable_run, disable_block)
ENUM(StatModifierAttributes, None = 0, HP, Attack, Mana, ManaGain, BlockProficiency, PerfectBlockChance, MaxHP,
     CritChance, CritDamage, StunChance, Armor)

/// A timed buff of a BuffsController. Its callbacks do the work; effects use BuffCondition instead.
class Buff {
public:
    using Callback = Delegate<void()>;

    Buff(StatModifierTypes type, StatModifierAttributes attribute, float amount, float duration, Callback onStart = {},
         Callback onStop = {}, Callback onUpdate = {});
    virtual ~Buff() = default;

    const StatModifierTypes BuffType;
    const StatModifierAttributes Attribute;
    const float Amount;
    const float Duration;
    /// If set, the buff doesn't replace others of its type.
    bool IsStackable = false;

    float TimeElapsed() const { return time; }
    float GetPercentageComplete() const;
    /// "fury: 1.50 (2.00)", with the seconds that are left.
    std::string ToString() const;

    void Start();
    void Stop();
    bool HasStopped() const { return hasStopped; }
    virtual void Update(float seconds);

private:
    float time = 0;
    bool hasStopped = false;
    Callback startCallback;
    Callback stopCallback;
    Callback updateCallback;
};

/// A buff that ticks every half second, and once more at its end for the remaining time.
class EffectOverTimeBuff : public Buff {
public:
    /// The tick callback gets the seconds that the tick covers.
    EffectOverTimeBuff(StatModifierTypes type, StatModifierAttributes attribute, float amount, float duration,
                       Callback onStart, Callback onStop, Delegate<void(float)> onTick);

    void Update(float seconds) override;

private:
    float lastTick = 0;
    Delegate<void(float)> tickCallback;
};

}  // namespace game
