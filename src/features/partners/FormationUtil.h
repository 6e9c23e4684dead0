#pragma once

#include "features/partners/TeamMemberData.h"
#include "features/partners/ZVPartnerData.h"
#include "gamedata/BattleType.h"

namespace game {

namespace TeamID {
inline constexpr char Team1[] = "team1";
inline constexpr char Team2[] = "team2";
inline constexpr char Team3[] = "team3";
}  // namespace TeamID

/// Helpers for the player's teams.
namespace FormationUtil {

/// Empty if the server hasn't sent one.
std::string GetCurrentTeamName();
/// The team for a kind of battle: the arena and the challenge camp have their own.
std::string GetCurrentTeamName(eBattleType battleType);
/// Only changes the local copy of the player's data, without a request.
void SetCurrentTeamName(const std::string& teamName);
/// The current team's index in USER_TEAM_LIST, or -1.
int32_t GetCurrentTeamIndex();

bool IsHave(const ZVPartnerData& partnerData);
/// True if the hero is in the current team.
bool IsInTeam(int32_t heroID);
/// False for a hero who has fallen in the challenge camp.
bool IsAlive(int32_t heroId);
TeamMemberData NewTeamMemberData(const ZVPartnerData& partnerData, int32_t posIndex);

int32_t UnlockTeam2Level();
int32_t UnlockTeam3Level();
bool GetTeamOpen(std::string_view teamName);

}  // namespace FormationUtil

/// For sorting team lists: members of the current team first, then owned partners, by descending level and info id.
bool ZVSmallPartnerComparer(const PartnerPtr& x, const PartnerPtr& y);

}  // namespace game
