#pragma once

#include "characters/stats/CombatTypes.h"
#include "characters/stats/Stat.h"

namespace game {

/// The stats of a character, and the scores that sum them up.
class StatTable {
public:
    StatTable();

    int Level = 1;

    Stat MaxHitPoints, MaxTempHitPoints, MinHealth, MaxEnergy, MaxMana;
    Stat ArmorRating, DeflectionRating, ProtectionRating, DamageReduction, Resistance;
    Stat Damage, Range, AttackSpeed, AttackSpeedRating, CritRating, CritMagnitude, ExtraAutoAttackTargets;
    Stat PowerRating, ArmorPenetrationRating;
    Stat FirePowerRating, IcePowerRating, NaturePowerRating, ArcanePowerRating, VoidPowerRating;
    Stat MovementSpeed, BonusMovementSpeed;
    Stat RecoveryRating, HealingRating, Control, Affinity;

    /// Null for a type without a stat, such as ManaRegen.
    Stat* GetStat(eStatType type);
    const Stat* GetStat(eStatType type) const;
    /// Null for Neutral.
    const Stat* GetElementalPowerRating(eDamageType element) const;
    /// The rating against an opponent of this level; -1 means the character's own level.
    float GetRatingValue(eStatType type, int otherLevel = -1) const;
    float GetAttackRate() const;

    int GetCurrentOffense() const;
    int GetCurrentDefense() const;

    /// An item that the character wears.
    class IBonuses {
    public:
        virtual ~IBonuses() = default;
        virtual void ApplyBonuses(StatTable& stats) = 0;
        virtual void RemoveBonuses(StatTable& stats) = 0;
    };
    using Modifiers = std::vector<std::shared_ptr<StatModifier>>;

    /// The score if another item's modifiers replaced those of the current item, which may be null.
    int GetReplacedOffense(IBonuses* current, const Modifiers& replaced);
    int GetReplacedDefense(IBonuses* current, const Modifiers& replaced);

protected:
    /// Sets the base values that every character starts with. Modifiers stay.
    void SetCharacterBaseValues();

private:
    int ScoreWith(IBonuses* current, const Modifiers& replaced, int (StatTable::*score)() const);
};

}  // namespace game
