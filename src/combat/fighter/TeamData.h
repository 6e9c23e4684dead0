#pragma once

#include "combat/fighter/CombatantIndex.h"

#include <map>
#include <string_view>
#include <vector>

namespace game {

/// A fighter as the event-tree protocol describes it.
struct CombatantData {
    CombatantIndex Index;
    std::string Model;
    std::string Portrait;
    int32_t Level = 0;
    std::string Name;
    /// The place in the grid: a row letter and a column digit, "f1" to "b3".
    std::string _position;
    bool IsPlayer = false;
    bool IsPlayerTroop = false;
    bool IsEnemy = false;
    bool IsEnemyTroop = false;
    bool IsPlayerMirror = false;
    bool IsPlayerTroopMirror = false;
    bool Threaten = false;
    int64_t PlayerId = 0;
    int32_t TroopId = 0;
    int32_t EnemyId = 0;
    int32_t TplId = 0;
    int32_t CharacterId = 0;
    /// Asset names by partition name.
    std::map<std::string, std::string> Equipments;

    /// The name of the fighter's anchor in its formation.
    std::string Position() const { return std::to_string(int64_t(Index.IndexOnTeam) + 1); }
    int Row() const { return GetRow(_position); }
    int Col() const { return GetCol(_position); }
    /// 0 to 2, or -1 for a text that names none.
    static int GetRow(std::string_view position);
    static int GetCol(std::string_view position);
};

/// One wave of a team in the event-tree protocol.
struct TeamData {
    TeamIndex Index;
    /// The name of the formation.
    std::string Layout;
    int32_t LeaderIndex = 0;
    std::string TeamId;
    std::vector<CombatantData> Team;

    /// Null if LeaderIndex is out of range.
    const CombatantData* LeaderData() const;
};

/// Orders fighters by descending row, then by descending team: the back rows enter first.
struct TeamComparer {
    using Entry = std::pair<CombatantIndex, CombatantData>;
    bool operator()(const Entry& x, const Entry& y) const;
};

}  // namespace game
