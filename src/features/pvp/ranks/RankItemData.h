#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <string>

namespace game {

/// A row of an alliance board. Each board only uses one of the last two numbers.
struct GangRankItemData {
    /// Counted from 0.
    int32_t m_Rank = 0;
    std::string m_AllianceName;
    std::string m_OwnerName;
    int32_t m_Level = 0;
    int32_t m_PeopleNum = 0;
    int32_t m_Active = 0;
    int32_t m_Fight = 0;

    static GangRankItemData Parse(const Value& entry);
};

/// A row of a personal board.
struct PersonalRankItemData {
    int64_t m_Uid = 0;
    /// Counted from 0; negative if the player has no rank.
    int32_t m_Rank = -1;
    /// The index that the server needs to find the player's team.
    int32_t m_Index = 0;
    int32_t m_Level = 0;
    std::string m_Name;

    // The hero who represents the player: stat template, character and element
    int32_t m_TplId = 0;
    int32_t m_CharacterId = 0;
    int32_t m_HeroType = 1;

    // The values by which boards are sorted. Each board only uses its own.
    int32_t m_Fight = 0;
    int32_t m_Xp = 0;
    std::string m_Stage;
    int32_t m_Points = 0;
    int32_t m_Damage = 0;
    double m_DamagePercent = 0;
    int32_t m_Layer = 0;
    std::string m_PassTime;

    static PersonalRankItemData Parse(const Value& entry, int32_t index);
};

}  // namespace game
