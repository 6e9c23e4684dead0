#pragma once

#include "combat/fighter/CombatantIndex.h"
#include "combat/fighter/TeamData.h"
#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"

#include <map>
#include <optional>
#include <vector>

namespace game {

ENUM(CombatTeam, kChallenger, kDefender, kObserver)
ENUM(FormationSide, PlayerOrChallenger, Opponent)
ENUM(eCombatHudMode, Normal, OnlyInteract, AutoInteract, Observe, Playback, None)
ENUM(eCombatOutcome, Win, Draw, Lose)

/// The data of the running battle, from the server's combat transition.
class CombatLogic {
public:
    using CombatTeam = game::CombatTeam;
    using FormationSide = game::FormationSide;
    static constexpr int32_t ChallengerTeamIndex = 0;
    static constexpr int32_t DefenderTeamIndex = 1;
    static constexpr int32_t ObserverTeamIndex = 2;

    static CombatLogic& Instance();

    /// -1 while there is no battle.
    int32_t CombatId = -1;
    int32_t LocalPlayerTeamIndex = 0;
    /// Indexed by team number; empty while there is no battle.
    std::vector<FormationSide> Sides = {};
    bool Auto = false;
    bool SpeedUp = false;
    eCombatHudMode DefaultHudMode = eCombatHudMode::Normal;
    bool Paused = false;

    // Only battles of the event-tree protocol have waves. The lists are indexed by team number.
    std::map<TeamIndex, TeamData> TeamDatas = {};
    std::vector<TeamIndex> CurrentTeamIndex = {};
    std::vector<int32_t> TotalBatch = {};

    bool Ready() const { return CombatId >= 0; }
    bool LocalPlayerIsChallenger() const { return LocalPlayerTeamIndex == ChallengerTeamIndex; }
    bool LocalPlayerIsDefender() const { return LocalPlayerTeamIndex == DefenderTeamIndex; }
    bool LocalPlayerIsObserver() const { return LocalPlayerTeamIndex == ObserverTeamIndex; }

    /// An unknown team number counts as an opponent, so that the player is never asked to act for it.
    FormationSide GetSide(int32_t teamIndex) const;
    bool IsPlayerOrChallengerSide(int32_t team) const { return GetSide(team) == FormationSide::PlayerOrChallenger; }
    bool IsOpponentSide(int32_t team) const { return GetSide(team) == FormationSide::Opponent; }

    /// The wave of a team that is on the stage; null if it isn't known.
    const TeamData* CurrentTeamData(int32_t team) const;
    const TeamData* CurrentLocalPlayerTeamData() const { return CurrentTeamData(LocalPlayerTeamIndex); }
    std::optional<CombatantIndex> GetLocalPlayer() const;
    std::string GetLocalTeamId() const;
    bool IsLocalPlayerInBattle() const;

    /// Data that doesn't describe a battle is logged and ignored.
    void SetCombatDataFromCampaign(const Value& transition_data);
    static eCombatHudMode ParseHudMode(std::string_view text);
    /// Stops the driver and clears the battle's data.
    void ExitCombat();

private:
    /// Each wave of each team of an event-tree battle.
    void ReadTeams(const List& teams);
};

}  // namespace game
