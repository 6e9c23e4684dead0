#pragma once

#include "characters/effects/Effect.h"
#include "characters/stats/ConditionTypes.h"
#include "characters/stats/Stat.h"

#include <map>

namespace game {

class StatsComponent;

/// The visual effect for a character's number of stacks.
class StackVisual {
public:
    /// Casts the model, which may be null, again whenever the number changes.
    void Show(const StatsComponent& character, int stacks, const EffectModel* model);

private:
    EffectHandle effect;
    int shownStacks = 0;
};

/// Counts the stacks of one buff type on a character, and updates the stat modifiers and the visual effect.
class BuffCondition {
public:
    using eBuffType = eManagedBuffType;

    BuffCondition(eBuffType type, StatsComponent& character);

    /// Negative stacks weaken.
    int NumStacks() const { return stacks; }
    /// The number of stacks, limited to the maximum in both directions.
    int EffectiveStacks() const;
    void StartBuff(int count);
    void StopBuff(int count) { StartBuff(-count); }

private:
    void UpdateValues();

    eBuffType type;
    Ref<StatsComponent> character;
    int maxStacks;
    int stacks = 0;
    std::map<eStatType, std::shared_ptr<StatModifier>> modifiers;
    StackVisual visual;
};

/// Shows one type of damage over time on a character. The damage itself is EffectDoT's.
class DoTCondition {
public:
    DoTCondition(eDoTType type, StatsComponent& character);
    void SetStacks(int stacks);

private:
    eDoTType type;
    Ref<StatsComponent> character;
    StackVisual visual;
};

}  // namespace game
