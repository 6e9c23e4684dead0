/*
 * Answers questions about the player's teams from the local data: which one is current, who is in
 * it, who is still alive and which teams are unlocked. The current team's name is the key to most
 * of this, as the index and the membership test depend on it. The comparer at the end combines
 * ownership and membership into a sort order for partner lists.
 */
#include "features/partners/FormationUtil.h"

#include "core/json/Dot.h"
#include "engine/base/text/Format.h"
#include "features/partners/SmallPartnerPacketRule.h"
#include "features/partners/ZVFormationDataManager.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"

#include <algorithm>
#include <tuple>

namespace game {

using namespace QZ;

static constexpr char kCurrentTeamPath[] = "userTeam.current_team";
static constexpr int32_t kSecondTeamFunction = 10061;
static constexpr int32_t kThirdTeamFunction = 10062;

// An unknown function needs level 0, so its team counts as open instead of being locked for good.
static int32_t GetNeedLevel(int32_t functionId) {
    const auto function = FuncTemplateManager::Instance().GetFunc(functionId);
    return function ? function->NeedLevel() : 0;
}

std::string FormationUtil::GetCurrentTeamName() {
    return Dot::String(kCurrentTeamPath, GetPlayerData(), "");
}

std::string FormationUtil::GetCurrentTeamName(eBattleType battleType) {
    if (battleType == eBattleType::ArenaBattle) return "arena";
    if (battleType == eBattleType::ChallengeCampaign) return "zv_challenge_camp";
    return GetCurrentTeamName();
}

void FormationUtil::SetCurrentTeamName(const std::string& teamName) {
    DataLookupsCache::Instance().CacheData(kCurrentTeamPath, teamName);
}

int32_t FormationUtil::GetCurrentTeamIndex() {
    const auto& teams = SmallPartnerPacketRule::USER_TEAM_LIST;
    const auto found = std::find(teams.begin(), teams.end(), GetCurrentTeamName());
    return found == teams.end() ? -1 : int32_t(found - teams.begin());
}

bool FormationUtil::IsHave(const ZVPartnerData& partnerData) {
    return partnerData.Star() > 0;
}

bool FormationUtil::IsInTeam(int32_t heroID) {
    const auto members = ZVFormationDataManager::Instance().GetCurrentTeamMemList();
    return std::ranges::find(members, heroID, &TeamMemberData::HeroID) != members.end();
}

// Health defaults to 1, so a hero without an entry in the camp's stats, such as one who hasn't
// fought there, counts as alive.
bool FormationUtil::IsAlive(int32_t heroId) {
    return Dot::Double(Format("userTeam.zv_challenge_camp.stats_info.{0}.hp", heroId), GetPlayerData(), 1) > 0;
}

// HeroInfo is dereferenced without a check, so the partner must have its hero's template.
TeamMemberData FormationUtil::NewTeamMemberData(const ZVPartnerData& partnerData, int32_t posIndex) {
    return {.HeroID = partnerData.HeroId,
            .InfoID = partnerData.InfoId,
            .Pos = posIndex,
            .ModelName = partnerData.HeroInfo->model_name};
}

int32_t FormationUtil::UnlockTeam2Level() {
    return GetNeedLevel(kSecondTeamFunction);
}

int32_t FormationUtil::UnlockTeam3Level() {
    return GetNeedLevel(kThirdTeamFunction);
}

// Only the second and third teams depend on the level; any other name, such as "arena", is open.
bool FormationUtil::GetTeamOpen(std::string_view teamName) {
    if (teamName == TeamID::Team2) return BalanceResourceUtil::GetUserLevel() >= UnlockTeam2Level();
    if (teamName == TeamID::Team3) return BalanceResourceUtil::GetUserLevel() >= UnlockTeam3Level();
    return true;
}

// Tuples compare from left to right, and the greater one sorts first: a team member of level 10
// comes before an owned partner of level 40 outside the team. Partners that aren't owned count as
// level 0, so the info id alone orders them. Equal partners give false both ways, as sorting
// requires.
bool ZVSmallPartnerComparer(const PartnerPtr& x, const PartnerPtr& y) {
    const auto rank = [](const ZVPartnerData& partner) {
        const bool isOwned = FormationUtil::IsHave(partner);
        // Testing ownership first saves fetching the member list, which otherwise happens for both
        // partners in each comparison.
        const bool isInTeam = isOwned && FormationUtil::IsInTeam(partner.HeroId);
        return std::tuple(isInTeam, isOwned, isOwned ? partner.Level() : 0, partner.InfoId);
    };
    return rank(*x) > rank(*y);
}

}  // namespace game
