/*
 * Keeps one list that pairs each table key with its attribute, and runs adding, scaling, reading
 * and writing through it. Data comes in from a table or from a hero template, and goes out as a
 * table that leaves out what is practically zero. Templates fill the base values and derive the
 * growth from them.
 */
#include "ui/common/heroes/AttributesData.h"

#include "core/json/Dot.h"
#include "gamedata/templates/heroes/CharacterTemplates.h"

namespace game {

namespace {

struct Field {
    std::string_view key;
    double AttributesData::* member;
};

// An attribute without a row here is skipped by Add, Mul and both table conversions.
constexpr Field kFields[] = {
    {"inc_MaxHP", &AttributesData::m_Inc_MaxHP},
    {"inc_PDEF", &AttributesData::m_Inc_PDEF},
    {"inc_MDEF", &AttributesData::m_Inc_MDEF},
    {"inc_PATK", &AttributesData::m_Inc_PATK},
    {"inc_MATK", &AttributesData::m_Inc_MATK},
    {"base_MaxHP", &AttributesData::m_MaxHP},
    {"base_PDEF", &AttributesData::m_PDEF},
    {"base_PATK", &AttributesData::m_PATK},
    {"base_MDEF", &AttributesData::m_MDEF},
    {"base_MATK", &AttributesData::m_MATK},
    {"speed", &AttributesData::m_Speed},
    {"stun", &AttributesData::m_Stun},
    {"critical", &AttributesData::m_Critical},
    {"critical_hit", &AttributesData::m_CriticalHit},
    {"penetration", &AttributesData::m_Penetration},
    {"damage_reduction", &AttributesData::m_Damage_Reduction},
    {"heal_recover", &AttributesData::m_Heal_Recover},
    {"spell_penetration", &AttributesData::m_Spell_Penetration},
    {"dodge_rating", &AttributesData::m_Dodge_Rating},
    {"threaten", &AttributesData::m_Threaten},
    {"anti_mu_rating", &AttributesData::m_Anti_Mu_Rating},
    {"anti_jin_rating", &AttributesData::m_Anti_Jin_Rating},
    {"anti_shui_rating", &AttributesData::m_Anti_Shui_Rating},
    {"anti_huo_rating", &AttributesData::m_Anti_Huo_Rating},
    {"anti_tu_rating", &AttributesData::m_Anti_Tu_Rating},
    {"training_MaxHP", &AttributesData::m_Training_MaxHP},
    {"training_PATK", &AttributesData::m_Training_PATK},
    {"training_PDEF", &AttributesData::m_Training_PDEF},
    {"training_MATK", &AttributesData::m_Training_MATK},
    {"training_MDEF", &AttributesData::m_Training_MDEF},
};

}  // namespace

void AttributesData::Add(const AttributesData& other) {
    for (const Field& field : kFields) this->*field.member += other.*field.member;
}

void AttributesData::Mul(double factor) {
    // Growth and training gains are scaled too, not just the base values.
    for (const Field& field : kFields) this->*field.member *= factor;
}

void AttributesData::SetDataByBuddy(const Table& table) {
    for (const auto& [key, member] : kFields) {
        // A missing key reads as 0, so it resets a plain attribute but leaves a training gain as
        // it was. With 3 present and 2 in the table, a training gain becomes 5 and any other value
        // 2.
        const double value = QZ::Dot::Double(key, table, 0);
        if (key.starts_with("training_")) this->*member += value;
        else this->*member = value;
    }
}

void AttributesData::SetDataByBuddy(const HeroStatTemplate& hero) {
    // Only the five base values and their growth are written; the other attributes keep what they
    // had.
    m_MaxHP = hero.base_MaxHP;
    m_PATK = m_MATK = hero.base_ATK;
    m_PDEF = m_MDEF = hero.base_DEF;

    // The tables have no growth, so each level adds a share of the base value. Growth is counted in hundredths.
    constexpr double kPercentPerLevel = 5;
    // A base of 1000 gives 5000 hundredths, which is 50 per level.
    m_Inc_MaxHP = m_MaxHP * kPercentPerLevel;
    m_Inc_PATK = m_Inc_MATK = m_PATK * kPercentPerLevel;
    m_Inc_PDEF = m_Inc_MDEF = m_PDEF * kPercentPerLevel;
}

Table AttributesData::ToHashTable() const {
    Table table;
    for (const auto& [key, member] : kFields) {
        // Health growth is written as soon as it is above 0, the others only above 0.0001.
        // Negative values are left out, so they read back as 0.
        const double threshold = member == &AttributesData::m_Inc_MaxHP ? 0 : 0.0001;
        if (this->*member > threshold) table.Set(key, this->*member);
    }
    return table;
}

}  // namespace game
