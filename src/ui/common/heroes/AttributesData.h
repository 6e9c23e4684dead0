#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

namespace game {

struct HeroStatTemplate;

/// A set of attributes: those of a hero, or what equipment and other bonuses add to them.
struct AttributesData {
    // Growth per level, in hundredths.
    double m_Inc_MaxHP = 0;
    double m_Inc_PDEF = 0;
    double m_Inc_MDEF = 0;
    double m_Inc_PATK = 0;
    double m_Inc_MATK = 0;

    double m_MaxHP = 0;
    double m_PDEF = 0;
    double m_PATK = 0;
    double m_MDEF = 0;
    double m_MATK = 0;

    double m_Speed = 0;
    double m_Stun = 0;
    double m_Critical = 0;
    double m_CriticalHit = 0;
    double m_Penetration = 0;
    double m_Damage_Reduction = 0;
    double m_Heal_Recover = 0;
    double m_Spell_Penetration = 0;
    double m_Dodge_Rating = 0;
    double m_Threaten = 0;

    // Resistances by element.
    double m_Anti_Mu_Rating = 0;
    double m_Anti_Jin_Rating = 0;
    double m_Anti_Shui_Rating = 0;
    double m_Anti_Huo_Rating = 0;
    double m_Anti_Tu_Rating = 0;

    // Gain per training level.
    double m_Training_MaxHP = 0;
    double m_Training_PATK = 0;
    double m_Training_PDEF = 0;
    double m_Training_MATK = 0;
    double m_Training_MDEF = 0;

    void Add(const AttributesData& other);
    void Mul(double factor);
    /// Reads the keys that ToHashTable writes. Training gains are added to the present ones, all else is replaced.
    void SetDataByBuddy(const Table& table);
    /// Takes the five main values. A template has one attack and one defence, which count as physical and as magic.
    void SetDataByBuddy(const HeroStatTemplate& hero);
    /// The values above 0, by the server's keys.
    Table ToHashTable() const;
};

}  // namespace game
