/*
 * Reads the addresses of fighters and waves from tables, giving an empty result for any other
 * value, and formats a fighter's address as text.
 */
#include "combat/fighter/CombatantIndex.h"

#include "core/json/Dot.h"

namespace game {

std::optional<CombatantIndex> CombatantIndex::Parse(const Value& info) {
    if (!info.As<Table>()) return std::nullopt;
    const CombatantIndex index{QZ::Dot::Integer("team", info, -1), QZ::Dot::Integer("combatant", info, -1)};
    // One part is enough here: a table with only team 1 gives {1, -1}, which ParseSlot then
    // rejects.
    if (index.TeamIndex < 0 && index.IndexOnTeam < 0) return std::nullopt;
    return index;
}

std::optional<CombatantIndex> CombatantIndex::ParseSlot(const Value& info) {
    const auto index = Parse(info);
    const bool isSlot = index && index->TeamIndex >= 0 && index->IndexOnTeam >= 0;
    return isSlot ? index : std::nullopt;
}

std::string CombatantIndex::ToString() const {
    return "CombatantIndex{team: " + std::to_string(TeamIndex) + ", indexInTeam: " + std::to_string(IndexOnTeam) + "}";
}

std::optional<TeamIndex> TeamIndex::Parse(const Value& info) {
    if (!info.As<Table>()) return std::nullopt;
    const TeamIndex index{QZ::Dot::Integer("team", info, -1), QZ::Dot::Integer("batch", info, -1)};
    // Unlike a fighter's address, a wave with either part missing is refused.
    if (index.Team < 0 || index.Batch < 0) return std::nullopt;
    return index;
}

}  // namespace game
