#pragma once

#include "characters/stats/GenericFormulaValue.h"
#include "characters/stats/StatTable.h"
#include "core/Names.h"

namespace game {

class StatModifierModel;

/// The variables for the formulas of items, affixes and spirits.
FormulaVariables BonusVariables(int32_t level, int32_t rarity);
float GetBonusValue(const StatModifierModel& modifier, const FormulaVariables& variables);

/// Adds to the modifier that changes the same stat in the same way, or appends the new one.
void MergeModifier(std::vector<StatModifier>& modifiers, StatModifier added);

/// The modifiers that an item or a spirit has added to its bearer's stats.
class StatBonuses {
public:
    void Apply(StatTable& stats, const std::vector<StatModifier>& modifiers);
    /// Removes the modifiers of the last Apply.
    void Remove(StatTable& stats);

private:
    StatTable::Modifiers applied;
};

}  // namespace game
