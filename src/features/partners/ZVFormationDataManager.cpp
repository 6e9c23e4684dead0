/*
 * Keeps the members of the player's teams in TeamMemDataDic and sends the requests that change
 * them. A successful change to a formation passes through ApplyChangeThen: the reply is merged
 * into the player's data, the lists are read again from there, and only then does the caller hear
 * of it. Queries for other players take a separate path, which converts the reply for display and
 * leaves the player's own teams alone.
 */
#include "features/partners/ZVFormationDataManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/partners/FormationUtil.h"
#include "features/partners/SmallPartnerPacketRule.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"

#include <algorithm>

namespace game {

using namespace QZ;
using namespace SmallPartnerPacketRule;

DESCRIBE_MEMBERS(ZVFormationDataManager)

void ZVFormationDataManager::Disconnect(bool) {
    // Cleared on every disconnection, whether a logout or not. OnLoggedIn fills the lists again.
    TeamMemDataDic.clear();
    State = Lumox::SubSystemState::Disconnected;
}

void ZVFormationDataManager::SetFormationData() {
    for (const char* team : USER_TEAM_LIST) {
        // Assigns a whole new list, so members that have left the formation disappear along with
        // local changes.
        TeamMemDataDic[team] =
            ReadTeamMembers(Dot::Array(Format("userTeam.{0}.formation_info", team), GetPlayerData()));
    }
}

// Returns a copy, so changing it doesn't change the team. The lookup uses find because the
// operator [] would add an entry for an unknown name and isn't available in a const method.
std::vector<TeamMemberData> ZVFormationDataManager::GetTeamMemList(const std::string& teamName) const {
    const auto team = TeamMemDataDic.find(teamName);
    return team == TeamMemDataDic.end() ? std::vector<TeamMemberData>() : team->second;
}

std::vector<TeamMemberData> ZVFormationDataManager::GetCurrentTeamMemList() const {
    return GetTeamMemList(FormationUtil::GetCurrentTeamName());
}

void ZVFormationDataManager::AddTeamMemData(const TeamMemberData& member, const std::string& teamName) {
    // Creates the list if the team has none yet. Duplicates aren't checked.
    TeamMemDataDic[teamName].push_back(member);
}

void ZVFormationDataManager::RemoveTeamMemData(const TeamMemberData& member, const std::string& teamName) {
    // Compares all fields, not just the hero id: the same hero with another Pos stays in the list.
    std::erase(TeamMemDataDic[teamName], member);
}

// Changing teams

static void MergeTeams(const Value& result) {
    // Only these two parts of a reply are taken over, and a part that is absent or no table leaves
    // the cached one unchanged.
    for (const char* key : {BUDDY_INVENTORY, USER_TEAM}) {
        const Value& part = Dot::Find(key, result);
        if (part.As<Table>()) DataLookupsCache::Instance().CacheData(key, part);
    }
}

FormationAPI::DataHandler ZVFormationDataManager::ApplyChangeThen(const Action<>& callback, const Action<>& onRefused) {
    // The callbacks are captured by value because the reply may come after the caller's own
    // variables are gone. The manager is captured as a pointer and must outlive the request.
    return [this, callback, onRefused](const Value& result) {
        if (!result) return onRefused();
        MergeTeams(result);
        // Must follow the merge, as it reads the player's data, and precede the callback, which
        // may ask for the new lists.
        SetFormationData();
        callback();
    };
}

void ZVFormationDataManager::RequestSwitchTeam(const std::string& teamName, const Action<>& callback) {
    // The lists of members aren't reloaded here: GetCurrentTeamMemList asks for the current team's
    // name at each call. A failed request ends without a callback.
    API.RequestSwitchTeam(teamName, [callback](const Value& result) {
        if (!result) return;
        MergeTeams(result);
        callback();
    });
}

void ZVFormationDataManager::RequestDragHeroToFormationPos(int32_t heroId, int32_t targetPosIndex,
                                                           const std::string& teamName, const Action<>& callback,
                                                           const Action<>& onRefused) {
    // The API takes the team before the position, the reverse of this method's order.
    API.RequestDragHeroToFormationPos(heroId, teamName, targetPosIndex, ApplyChangeThen(callback, onRefused));
}

void ZVFormationDataManager::RequestDragHeroToOtherTeam(int32_t fromHeroId, int32_t fromTargetPosIndex,
                                                        const std::string& fromTeamName, int32_t toHeroId,
                                                        int32_t toTargetPosIndex, const std::string& toTeamName,
                                                        const Action<>& callback, const Action<>& onRefused) {
    API.RequestDragHeroToOtherTeam(fromHeroId, fromTeamName, fromTargetPosIndex, toHeroId, toTeamName, toTargetPosIndex,
                                   ApplyChangeThen(callback, onRefused));
}

void ZVFormationDataManager::RequestRemoveHeroFormation(int32_t heroId, const std::string& teamName,
                                                        const Action<>& callback, const Action<>& onRefused) {
    API.RemoveHeroFromFormation(heroId, teamName, ApplyChangeThen(callback, onRefused));
}

// Other players

void ZVFormationDataManager::RequestOtherPlayerData(int64_t playerUid, const std::string& type,
                                                    const std::string& dataType, const Table& data,
                                                    const Action<const Value&>& callback) {
    API.RequestOtherPlayerData(playerUid, type, dataType, data, callback);
}

void ZVFormationDataManager::GetOtherPlayerData(int64_t uid, const std::string& type, const std::string& dataType,
                                                const Table& data, const Action<const OtherTeam&>& callback) {
    // For the uid 42 and the type "arena", the path is "42.userTeam.arena.formation_info".
    const std::string path = Format("{0}.userTeam.{1}.formation_info", uid, type);
    RequestOtherPlayerData(uid, type, dataType, data, [path, callback](const Value& result) {
        if (const auto* formation = Dot::Find(path, result).As<List>()) {
            return callback(GetCheckOnlyPartnerDataList(*formation));
        }
        Debug::LogError("checkOnlyAllPartnerData == null");
        // No value means that the reply had no such list. A list without usable entries gives an
        // empty vector instead.
        callback(std::nullopt);
    });
}

static bool IsEnemy(const Value& entry) {
    return Dot::String("type", entry, "") == OTHER_PALYER_TYPE2;
}

int32_t ZVFormationDataManager::GetCheckOnlyHeroId(const Value& entry) {
    // The 0 separates computer-controlled members from a player's heroes, even if their entry has
    // an id.
    return IsEnemy(entry) ? 0 : Dot::Integer("id", entry, 0);
}

std::vector<OtherPlayerPartnerData> ZVFormationDataManager::GetCheckOnlyPartnerDataList(const List& list) {
    std::vector<OtherPlayerPartnerData> partners;
    // Skipped entries leave no gap, so an index in the result may differ from the position in the
    // formation. Pos stays 0 here.
    for (const Value& entry : list) {
        if (!entry.As<Table>()) continue;
        const auto info = CharacterTemplateManager::Instance().GetHeroInfo(Dot::String("charId", entry, ""));
        if (!info) continue;
        // An enemy's level comes from its entry like that of others, but its stars are the
        // template's init_star.
        partners.push_back({.Name = info->name,
                            .HeroID = GetCheckOnlyHeroId(entry),
                            .Attr = info->char_type,
                            .Icon = info->icon,
                            .QualityLevel = info->role_grade,
                            .Level = Dot::Integer("stat.level", entry, 0),
                            .Star = IsEnemy(entry) ? info->init_star : Dot::Integer("star", entry, 0)});
    }
    return partners;
}

}  // namespace game
