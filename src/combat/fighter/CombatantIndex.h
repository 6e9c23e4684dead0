#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <compare>
#include <optional>
#include <string>

namespace game {

/// A fighter's address: its team, and its slot in that team. Sorts by team, then by slot.
struct CombatantIndex {
    int32_t TeamIndex = -1;
    int32_t IndexOnTeam = -1;

    /// Reads "team" and "combatant", and gives -1 for a missing one. Empty if both are negative. The driver checks
    /// whether there is such a slot.
    static std::optional<CombatantIndex> Parse(const Value& info);
    /// The same, but empty if either is missing or negative.
    static std::optional<CombatantIndex> ParseSlot(const Value& info);

    int32_t EnemyTeamIndex() const { return 1 - TeamIndex; }
    /// "CombatantIndex{team: 0, indexInTeam: 3}"
    std::string ToString() const;
    /// The form that Parse reads.
    Table ToHash() const { return {{"team", TeamIndex}, {"combatant", IndexOnTeam}}; }

    friend auto operator<=>(const CombatantIndex&, const CombatantIndex&) = default;
};

/// One wave of a team.
struct TeamIndex {
    int32_t Team = -1;
    int32_t Batch = -1;

    /// Reads "team" and "batch". Empty unless both are 0 or more.
    static std::optional<TeamIndex> Parse(const Value& info);

    friend auto operator<=>(const TeamIndex&, const TeamIndex&) = default;
};

}  // namespace game
