#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

ENUM(eStatType, MaxHitPoints = 0, ArmorRating = 2, DeflectionRating = 4, Range = 5, Damage = 8, AttackSpeedRating = 9,
     CritRating = 10, CritMagnitude = 11, MaxMana = 13, ManaRegen = 14, MovementSpeed = 15, RecoveryRating = 16,
     ExtraAutoAttackTargets = 20, MinHealth, MaxTempHitPoints, DamageReduction, MaxEnergy, ProtectionRating,
     FirePowerRating, IcePowerRating, NaturePowerRating, ArcanePowerRating, VoidPowerRating, BonusMovementSpeed,
     Control, HealingRating, Affinity, Resistance, PowerRating, ArmorPenetrationRating, AttackSpeed)

namespace eStatTypeExtensions {

/// The name that players see; empty if the item data has none.
std::string GetName(eStatType stat);
/// Filled by the item data, which holds the names.
Delegate<std::string(eStatType)>& NameSource();

}  // namespace eStatTypeExtensions

/// The value of a PlusPercent modifier is a fraction: 0.25 adds a quarter.
ENUM(eCombinationType, Add = 0, PlusPercent, ForceSet)

/// The change of one stat by an item, a buff or an effect.
struct StatModifier {
    using eCombinationType = game::eCombinationType;

    /// The source of the modifier, such as the item's name.
    std::string Label;
    eStatType AffectedStat = eStatType::MaxHitPoints;
    float Value = 0;
    eCombinationType CombinationType = eCombinationType::Add;
};

/// One of a character's numbers: a base value and its modifiers. The value of a modifier may change after it was added.
class Stat {
public:
    explicit Stat(float base = 0) : baseValue(base) {}
    virtual ~Stat() = default;

    bool IsRating = false;
    float RatingConstant = 0;
    float RatingMultiplier = 0;

    float Value() const { return CalculateValueFromBase(GetBaseValue()); }
    virtual float GetBaseValue() const { return baseValue; }
    void SetBaseValue(float value) { baseValue = value; }
    /// The last ForceSet if there is one; else the base with all additions, times all percentages together.
    float CalculateValueFromBase(float base) const;
    /// The rating as a fraction, which decreases with the opponent's level; 0 for a stat that isn't a rating.
    float GetRatingValue(int level) const;

    const std::vector<std::shared_ptr<StatModifier>>& Modifiers() const { return modifiers; }
    void AddModifier(std::shared_ptr<StatModifier> modifier) { modifiers.push_back(std::move(modifier)); }
    /// Moves the last modifier to the index of the removed one.
    void RemoveModifier(std::shared_ptr<StatModifier> modifier);
    void ClearModifiers() { modifiers.clear(); }

private:
    std::vector<std::shared_ptr<StatModifier>> modifiers;
    float baseValue;
};

/// A stat whose base is a random value between two other stats, chosen on every read.
class RandomRangeStat : public Stat {
public:
    RandomRangeStat(const Stat& min, const Stat& max) : MinStat(min), MaxStat(max) {}

    const Stat& MinStat;
    const Stat& MaxStat;

    float GetBaseValue() const override;
    float GetModifiedMaxValue() const { return CalculateValueFromBase(MaxStat.Value()); }
};

}  // namespace game
