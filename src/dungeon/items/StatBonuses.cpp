/*
 * Computes bonuses from formulas, merges those of the same kind, and puts them on a character's
 * stats. StatBonuses remembers what it has added, so that Remove can take back exactly that.
 */
#include "dungeon/items/StatBonuses.h"

#include "characters/stats/StatModifierModel.h"

namespace game {

FormulaVariables BonusVariables(int32_t level, int32_t rarity) {
    return {{"Level", static_cast<float>(level)}, {"Rarity", static_cast<float>(rarity)}};
}

float GetBonusValue(const StatModifierModel& modifier, const FormulaVariables& variables) {
    return modifier.amountFormula.CreateValue(&variables).GetValue();
}

void MergeModifier(std::vector<StatModifier>& modifiers, StatModifier added) {
    const auto same = std::ranges::find_if(modifiers, [&](const StatModifier& modifier) {
        return modifier.AffectedStat == added.AffectedStat && modifier.CombinationType == added.CombinationType;
    });
    // Merging +5 into a +3 of the same stat and combination type leaves one modifier of +8.
    if (same == modifiers.end()) modifiers.push_back(std::move(added));
    else same->Value += added.Value;
}

void StatBonuses::Apply(StatTable& stats, const std::vector<StatModifier>& modifiers) {
    // This forgets earlier modifiers without taking them off the stats, so call Remove before a
    // second Apply.
    applied.clear();
    for (const StatModifier& modifier : modifiers) {
        Stat* stat = stats.GetStat(modifier.AffectedStat);
        if (!stat) continue;
        applied.push_back(std::make_shared<StatModifier>(modifier));
        stat->AddModifier(applied.back());
    }
}

void StatBonuses::Remove(StatTable& stats) {
    // Apply has recorded modifiers of existing stats alone, hence no null check. Pass the same
    // table here.
    for (const auto& modifier : applied) stats.GetStat(modifier->AffectedStat)->RemoveModifier(modifier);
    applied.clear();
}

}  // namespace game
