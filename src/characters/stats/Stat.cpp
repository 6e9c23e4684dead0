/*
 * Evaluates a stat from its base and modifiers on every read, without a cache, so a changed
 * modifier counts at once. A rating then turns that value into a fraction with diminishing
 * returns.
 */
#include "characters/stats/Stat.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "shell/util/objects/GameUtils.h"

#include <optional>

namespace game {

static Global<Delegate<std::string(eStatType)>> nameSource;

std::string eStatTypeExtensions::GetName(eStatType stat) {
    return NameSource()(stat);
}

Delegate<std::string(eStatType)>& eStatTypeExtensions::NameSource() {
    return *nameSource;
}

float Stat::CalculateValueFromBase(float base) const {
    float factor = 1;
    std::optional<float> forced;
    for (const auto& modifier : modifiers) {
        switch (modifier->CombinationType) {
            case eCombinationType::Add: base += modifier->Value; break;
            case eCombinationType::PlusPercent: factor += modifier->Value; break;
            case eCombinationType::ForceSet: forced = modifier->Value; break;
        }
    }
    // Base 100 with an Add of 20 and two PlusPercent of 0.25 gives 120 * 1.5 = 180. Percentages
    // that sum to less than -1 give 0 instead of a flipped sign.
    return forced.value_or(base * std::max(0.0f, factor));
}

float Stat::GetRatingValue(int level) const {
    if (!IsRating) return 0;
    const float value = Value();
    const float divisor = value + RatingConstant * static_cast<float>(level);
    // An attacker without stats has level 0, and NaN would spread from here into the target's health.
    if (divisor == 0) return 0;
    // With a constant of 300, a value of 300 gives 1/2 of the multiplier at level 1 and 1/4 at
    // level 3.
    return RatingMultiplier * value / divisor;
}

void Stat::RemoveModifier(std::shared_ptr<StatModifier> modifier) {
    if (GameUtils::FastRemove(modifiers, modifier)) return;
    QZ::Debug::LogError("Failed to remove modifier: StatModifier from stat: {0}", modifier->AffectedStat);
}

float RandomRangeStat::GetBaseValue() const {
    return GetRandom().Range(MinStat.Value(), MaxStat.Value());
}

}  // namespace game
