/*
 * Ties each stat type to its member, base values and rating parameters in one table, which the
 * constructor, the character base values and the lookup by type all read. The offence and defence
 * scores combine the evaluated stats at the character's own level. A score with replaced item
 * modifiers is computed on this same object, which is changed for the duration of the call and
 * then restored.
 */
#include "characters/stats/StatTable.h"

#include "engine/base/maths/Clamp.h"

#include <algorithm>
#include <optional>

namespace game {

namespace {

// One row of kStats. Trailing values may be left out, so a row with just a type and a member
// describes a plain stat with base 0.
struct StatAttribute {
    eStatType StatType;
    Stat StatTable::* stat;
    float DefaultValue = 0;
    /// The base value after SetCharacterBaseValues, which leaves the stat unchanged if there is none.
    std::optional<float> characterValue = 0;
    /// 0 for a stat that is no rating.
    float RatingConstant = 0;
    float RatingMultiplier = 0;
};

// Range, for example, starts at 2.5 and becomes 1 in SetCharacterBaseValues, while MinHealth keeps
// its base there. A stat without a row can't be found by GetStat.
constexpr StatAttribute kStats[] = {
    {eStatType::MaxHitPoints, &StatTable::MaxHitPoints, 0, 100},
    {eStatType::MaxTempHitPoints, &StatTable::MaxTempHitPoints, 0, std::nullopt},
    {eStatType::ArmorRating, &StatTable::ArmorRating, 0, 0, 300, 1},
    {eStatType::DeflectionRating, &StatTable::DeflectionRating, 0, 0, 450, 1},
    {eStatType::Range, &StatTable::Range, 2.5f, 1},
    {eStatType::Damage, &StatTable::Damage},
    {eStatType::AttackSpeed, &StatTable::AttackSpeed, 1, 1},
    {eStatType::AttackSpeedRating, &StatTable::AttackSpeedRating, 0, 0, 950, 1},
    {eStatType::CritRating, &StatTable::CritRating, 0, 0, 450, 1},
    {eStatType::CritMagnitude, &StatTable::CritMagnitude, 50, 0},
    {eStatType::MaxEnergy, &StatTable::MaxEnergy},
    {eStatType::MaxMana, &StatTable::MaxMana},
    {eStatType::MovementSpeed, &StatTable::MovementSpeed, 1, 4},
    {eStatType::RecoveryRating, &StatTable::RecoveryRating, 0, 0, 450, 1},
    {eStatType::ExtraAutoAttackTargets, &StatTable::ExtraAutoAttackTargets},
    {eStatType::MinHealth, &StatTable::MinHealth, 0, std::nullopt},
    {eStatType::DamageReduction, &StatTable::DamageReduction, 0, std::nullopt},
    {eStatType::FirePowerRating, &StatTable::FirePowerRating, 0, 0, 100, 3},
    {eStatType::IcePowerRating, &StatTable::IcePowerRating, 0, 0, 100, 3},
    {eStatType::NaturePowerRating, &StatTable::NaturePowerRating, 0, 0, 100, 3},
    {eStatType::ArcanePowerRating, &StatTable::ArcanePowerRating, 0, 0, 100, 3},
    {eStatType::VoidPowerRating, &StatTable::VoidPowerRating, 0, 0, 100, 3},
    {eStatType::PowerRating, &StatTable::PowerRating, 0, 0, 950, 1},
    {eStatType::ArmorPenetrationRating, &StatTable::ArmorPenetrationRating, 0, 0, 1200, 1},
    {eStatType::ProtectionRating, &StatTable::ProtectionRating, 0, 0, 450, 1},
    {eStatType::BonusMovementSpeed, &StatTable::BonusMovementSpeed},
    {eStatType::Control, &StatTable::Control},
    {eStatType::Resistance, &StatTable::Resistance},
    {eStatType::HealingRating, &StatTable::HealingRating, 0, 0, 450, 1},
    {eStatType::Affinity, &StatTable::Affinity},
};

}  // namespace

StatTable::StatTable() {
    for (const StatAttribute& declared : kStats) {
        Stat& stat = this->*declared.stat;
        stat.SetBaseValue(declared.DefaultValue);
        // The nonzero constant alone marks a rating; for other stats Stat::GetRatingValue returns
        // 0.
        stat.IsRating = declared.RatingConstant != 0;
        stat.RatingConstant = declared.RatingConstant;
        stat.RatingMultiplier = declared.RatingMultiplier;
    }
}

void StatTable::SetCharacterBaseValues() {
    for (const StatAttribute& declared : kStats) {
        if (declared.characterValue) (this->*declared.stat).SetBaseValue(*declared.characterValue);
    }
}

Stat* StatTable::GetStat(eStatType type) {
    const auto found = std::ranges::find(kStats, type, &StatAttribute::StatType);
    return found == std::end(kStats) ? nullptr : &(this->*found->stat);
}

const Stat* StatTable::GetStat(eStatType type) const {
    // The cast only reuses the lookup above, which writes nothing, and the result is const again.
    return const_cast<StatTable*>(this)->GetStat(type);
}

const Stat* StatTable::GetElementalPowerRating(eDamageType element) const {
    switch (element) {
        case eDamageType::Fire: return &FirePowerRating;
        case eDamageType::Ice: return &IcePowerRating;
        case eDamageType::Nature: return &NaturePowerRating;
        case eDamageType::Arcane: return &ArcanePowerRating;
        case eDamageType::Void: return &VoidPowerRating;
        default: return nullptr;
    }
}

float StatTable::GetRatingValue(eStatType type, int otherLevel) const {
    const Stat* stat = GetStat(type);
    return stat ? stat->GetRatingValue(otherLevel == -1 ? Level : otherLevel) : 0;
}

float StatTable::GetAttackRate() const {
    // With a base of 1 and an attack speed rating of 950 at level 1, this gives 1 + 950 / 1900 =
    // 1.5.
    return AttackSpeed.Value() + AttackSpeedRating.GetRatingValue(Level);
}

int StatTable::GetCurrentOffense() const {
    float hit = Damage.Value();
    // This is the average over many hits: a crit fraction of 0.2 with a magnitude of 50 multiplies
    // by 0.2 * 50 / 100 + 1 = 1.1.
    hit *= CritRating.GetRatingValue(Level) * CritMagnitude.Value() / 100 + 1;
    hit *= PowerRating.GetRatingValue(Level) + 1;
    float sum = hit;
    // The elements add up instead of multiplying each other: two fractions of 0.5 double the hit.
    for (const Stat* element :
         {&FirePowerRating, &IcePowerRating, &NaturePowerRating, &ArcanePowerRating, &VoidPowerRating})
        sum += hit * element->GetRatingValue(Level);
    // A fraction of 0 gives a factor of 1, and 0.2 gives 1 / 0.8 = 1.25.
    const float penetration = (ArmorPenetrationRating.GetRatingValue(Level) + 0.8f) / 0.8f;
    return ClampToInt32(sum * (AttackSpeedRating.GetRatingValue(Level) + 1) * penetration);
}

int StatTable::GetCurrentDefense() const {
    // Protection strengthens armor: fractions of 0.4 for armor and 0.5 for protection leave 1 -
    // 0.4 * 1.5 = 0.4 of the damage.
    const float pastArmor = 1 - ArmorRating.GetRatingValue(Level) * (ProtectionRating.GetRatingValue(Level) + 1);
    // Deflection counts half, so a fraction of 0.5 leaves 0.75 of the damage.
    const float pastDeflection = 1 - 0.5f * DeflectionRating.GetRatingValue(Level);
    // Full mitigation makes the defence infinite.
    return ClampToInt32(MaxHitPoints.Value() / (pastArmor * pastDeflection) / 10);
}

int StatTable::GetReplacedOffense(IBonuses* current, const Modifiers& replaced) {
    return ScoreWith(current, replaced, &StatTable::GetCurrentOffense);
}

int StatTable::GetReplacedDefense(IBonuses* current, const Modifiers& replaced) {
    return ScoreWith(current, replaced, &StatTable::GetCurrentDefense);
}

int StatTable::ScoreWith(IBonuses* current, const Modifiers& replaced, int (StatTable::*score)() const) {
    // The worn item's bonuses must go first, or both items would count in the score.
    if (current) current->RemoveBonuses(*this);
    for (const auto& modifier : replaced) {
        if (Stat* stat = GetStat(modifier->AffectedStat)) stat->AddModifier(modifier);
    }
    const int result = (this->*score)();
    for (const auto& modifier : replaced) {
        // A modifier without a stat was skipped when adding and is skipped here too, so additions
        // and removals stay paired.
        if (Stat* stat = GetStat(modifier->AffectedStat)) stat->RemoveModifier(modifier);
    }
    // Comes after the temporary modifiers are gone, so that the table ends with the worn item's
    // bonuses alone.
    if (current) current->ApplyBonuses(*this);
    return result;
}

}  // namespace game
