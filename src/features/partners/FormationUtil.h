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

/// The rules around teams.
namespace FormationUtil {

/// Empty when the server has named none.
std::string GetCurrentTeamName();
/// The team that fights a kind of battle: the arena and the challenge camp have their own.
std::string GetCurrentTeamName(eBattleType battleType);
/// Only in the player's data here; the server isn't told.
void SetCurrentTeamName(const std::string& teamName);
/// Its index in USER_TEAM_LIST, or -1.
int32_t GetCurrentTeamIndex();

bool IsHave(const ZVPartnerData& partnerData);
/// In the current team.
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
