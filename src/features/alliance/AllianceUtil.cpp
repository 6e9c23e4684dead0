/*
 * Answers questions about the local player's alliance for screens and red points, and supplies
 * formatted texts and sprite names. The functions keep no state of their own: each call reads the
 * current membership, race battle and dungeon data, so a result is only as fresh as those nodes.
 * Role questions about the member list go through HasRole, and lookups in the alliance level table
 * go through GetLevelConfig. The red point conditions are built from these role checks plus the
 * battle data. Only the functions that start with FindManager check that the hub exists; the
 * others go straight to the singletons.
 */
#include "features/alliance/AllianceUtil.h"

#include "content/texts/Formats.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/maths/Clamp.h"
#include "features/alliance/AllianceManager.h"
#include "gamedata/Messages.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game::AllianceUtil {

using namespace QZ;

namespace {

using enum eAllianceMemberRole;

constexpr int32_t kBusyEscorting = 902053;

AllianceMembership& Alliance() {
    return AllianceMembership::Instance();
}

// Null while the hub doesn't exist, as well as when it has no such manager, so callers test the
// result before they follow it.
const AllianceManager* FindManager() {
    return Lumox::Hub::Exists() ? Lumox::Hub::Instance().GetManager<AllianceManager>() : nullptr;
}

// A uid that isn't found fails for every role. Until the member list has arrived, even the owner
// has no role here.
bool HasRole(int64_t uid, eAllianceMemberRole role) {
    const auto member = Alliance().DetailMembers->Find(uid);
    return member && member->Role == role;
}

// Rows are indexed by level, starting at 0. With 11 rows, level 15 is cut to 10 and reads the last
// row. A negative level or an empty table gives a default config, and that test must come first
// because GetMaxLevel is -1 for an empty table.
AllianceLevelConfig GetLevelConfig(int32_t level) {
    const auto& levels = AllianceConfig::Levels();
    if (levels.empty() || level < 0) return {};
    return levels[std::min(level, GetMaxLevel())];
}

}  // namespace

bool IsJoinedAlliance() {
    const AllianceManager* manager = FindManager();
    if (!manager) return false;
    const AllianceAccount& account = *manager->Membership->Account;
    // Both conditions are needed: an account that still has an alliance id but whose state is
    // Leaved or None doesn't count as joined.
    return account.AllianceId >= 1 && account.State == eAllianceState::Joined;
}

int32_t GetAllianceId() {
    const AllianceManager* manager = FindManager();
    return manager ? manager->Membership->Account->AllianceId : 0;
}

bool IsInTransferDart() {
    const AllianceManager* manager = FindManager();
    if (!manager) return false;
    const eAllianceDartCurrentState state = manager->Escort->DartData->State;
    return state == eAllianceDartCurrentState::Transfer || state == eAllianceDartCurrentState::Transfering;
}

bool GetIsInTransferDart(const std::string& localizerId) {
    if (!IsInTransferDart()) return false;
    // The message has a single placeholder, filled with the fight text directly followed by the
    // activity's own text.
    ShowMessage(kBusyEscorting, {{"0", Localizer::GetString("ID_FIGHT") + Localizer::GetString(localizerId)}});
    return true;
}

int64_t GetLocalUid() {
    return Lumox::LoginManager::Instance().LocalUserId().Value();
}

bool IsLocalPlayer(int64_t uid) {
    return uid == GetLocalUid();
}

std::shared_ptr<AllianceMember> GetLocalPlayer() {
    return Alliance().DetailMembers->Find(GetLocalUid());
}

bool GetIsInAlliance(int64_t uid) {
    return Alliance().DetailMembers->Find(uid) != nullptr;
}

bool IsMember(int64_t uid) {
    return HasRole(uid, Member);
}

bool IsOnlyAdmin(int64_t uid) {
    return HasRole(uid, Admin);
}

bool IsExtraOwner(int64_t uid) {
    return HasRole(uid, ExtraOwner);
}

// Takes the owner from the role in the member list, whereas IsOwner compares with the uid in the
// alliance's detail. The two read different nodes, so they needn't change at the same moment.
bool IsOneOfAdmin(int64_t uid) {
    return HasRole(uid, Admin) || HasRole(uid, ExtraOwner) || HasRole(uid, Owner);
}

bool IsOwner(int64_t uid) {
    return uid == Alliance().Detail->OwnerUid;
}

bool GetIsAdmin() {
    return IsExtraOwner(GetLocalUid()) || IsOwner(GetLocalUid());
}

int32_t GetExtraOwnerNum() {
    const auto& members = Alliance().DetailMembers->Members;
    // The projection reads Role through each shared pointer, so the list must not contain null
    // entries.
    return static_cast<int32_t>(std::ranges::count(members, ExtraOwner, &AllianceMember::Role));
}

int32_t GetMaxLevel() {
    // The cast comes before the subtraction, so that an empty table gives -1 instead of wrapping
    // around as an unsigned size.
    return static_cast<int32_t>(AllianceConfig::Levels().size()) - 1;
}

int32_t GetMaxTechLevel() {
    return static_cast<int32_t>(AllianceConfig::Technologys().size()) - 1;
}

int32_t GetMaxMemberCount(int32_t level) {
    return GetLevelConfig(level).MaxMemberCount;
}

int32_t GetTodayDonateGoldLimit(int32_t level) {
    return GetLevelConfig(level).TodayDonateGoldLimit;
}

int32_t GetTodayDonateHCLimit(int32_t level) {
    return GetLevelConfig(level).TodayDonateHCLimit;
}

int32_t GetLevelUpCost(int32_t targetLevel) {
    return GetLevelConfig(targetLevel).LevelUpCost;
}

int32_t GetTechLevelUpCost(int32_t targetLevel) {
    const auto& technologies = AllianceConfig::Technologys();
    // Unlike GetLevelConfig, this doesn't fall back to the last row. For an empty table the
    // maximum is -1, so the test rejects every level before the table is indexed.
    if (targetLevel >= 0 && targetLevel <= GetMaxTechLevel()) return technologies[targetLevel].CostBalance;
    Debug::LogError("GetTechLevelUpCost targetLevel>={0}", technologies.size());
    return 0;
}

// The alliance's technology level selects the row. If that level is outside the table the cap is
// 0, which makes GetSkillLevel return at most 0 for every skill.
int32_t GetMaxSkillLevel() {
    const int32_t level = Alliance().Detail->TechnologyLevel;
    if (level < 0 || level > GetMaxTechLevel()) return 0;
    return AllianceConfig::Technologys()[level].MaxSkillLevel;
}

int32_t GetSkillLevel(const std::string& skillName) {
    const auto& learned = Alliance().Skills->SkillDic;
    const auto skill = learned.find(skillName);
    if (skill == learned.end()) {
        Debug::LogWarning("alliance skillName error skillname={0}", skillName);
        return 0;
    }
    const int32_t cap = GetMaxSkillLevel();
    if (skill->second > cap) Debug::LogError("level > MaxSkillLevel skillName={0}", skillName);
    // With a learned level of 7 and a cap of 5 the result is 5, and the excess has been logged
    // above. A learned level of 3 is returned unchanged.
    return std::min(skill->second, cap);
}

int32_t GetCopyUnlockNum() {
    const auto& scenes = AllianceDungeon::Instance().CopyInfo->Infos;
    return static_cast<int32_t>(std::ranges::count(scenes, eAllianceCopyState::Unlock, &AllianceCopyInfo::State));
}

int32_t GetResidueChallengeNum() {
    // Subtracts in 64 bits and clamps afterwards, so extreme values can't overflow. With a maximum
    // of 3 and 5 battles fought, the result is -2; callers that need a count must handle that.
    return ClampToInt32(int64_t{Alliance().Config->MaxCopyChallengeNum} -
                        AllianceDungeon::Instance().CopyInfo->HaveBattleNum);
}

bool GetIsMeetApplyCondition() {
    const AllianceBattleInfo& info = *AllianceRaceBattle::Instance().BattleInfo;
    const AllianceBattleConfig& schedule = *AllianceRaceBattle::Instance().BattleConfig;
    const AllianceDetail& detail = *Alliance().Detail;
    if (info.IsHaveApply || !GetIsAdmin()) return false;
    if (detail.Liveness < schedule.ApplyNeedLiveness || !schedule.GetIsAtDrawTime()) return false;
    // The member count and the ranking matter only if the server asks for them with this flag.
    // Without it, a small or unranked alliance can apply too, provided that the checks above have
    // passed.
    if (!info.IsNeedApplyCondition) return true;
    return detail.MemberCount >= Alliance().Config->AllianceBattleApplyNeedMemberCount && info.IsAtRankList;
}

bool GetIsCanAllocationGift() {
    return AllianceRaceBattle::Instance().BattleInfo->IsHaveGift;
}

bool GetIsResidueGift() {
    // The membership test comes first, so the owner and award data aren't consulted for a player
    // without an alliance.
    return IsJoinedAlliance() && IsOwner(GetLocalUid()) && GetIsCanAllocationGift() &&
           AllianceRaceBattle::Instance().BattleAwards->GetResidueAwardMemberCount() > 0;
}

bool GetIsCanShowAdminRedPoint() {
    if (!IsJoinedAlliance()) return false;
    const bool hasApplications = Alliance().Detail->ApplyCount > 0;
    // The owner and extra owners see the point for waiting applications or for a possible race
    // battle application. A plain admin sees it only for waiting applications, and an ordinary
    // member doesn't see it at all.
    if (GetIsAdmin()) return hasApplications || GetIsMeetApplyCondition();
    return hasApplications && IsOnlyAdmin(GetLocalUid());
}

void OpenHud(const Value& param) {
    GlobalMenuManager* menus = GlobalMenuManager::Instance();
    if (!menus) return;
    // Closes the opposite menu before opening the right one, so that the hall and the list don't
    // stay open together after the membership has changed. The parameter is passed on only to the
    // hall.
    if (Alliance().Account->State == eAllianceState::Joined) {
        menus->CloseMenu("AllianceListUI");
        menus->Open("AllianceHudUI", param);
    } else {
        menus->CloseMenu("AllianceHudUI");
        menus->Open("AllianceListUI");
    }
}

std::string ToTFS(int64_t value) {
    return Localizer::FormatNumber(value);
}

std::string GetRoleName(eAllianceMemberRole role) {
    switch (role) {
        case Member: return Localizer::GetString("ID_ALLIANCE_ROLE_MEMBER_NAME");
        case Admin: return Localizer::GetString("ID_ALLIANCE_ROLE_ADMIN_NAME");
        case ExtraOwner: return Localizer::GetString("ID_ALLIANCE_ROLE_EXTRA_OWNER_NAME");
        case Owner: return Localizer::GetString("ID_ALLIANCE_ROLE_OWNER_NAME");
    }
    // Reached only for a number outside the four cases, which an enum variable can hold.
    return "";
}

std::string GetRaceSpriteName(int32_t race) {
    static constexpr const char* kSprites[] = {"Ty_Jin", "Ty_Mu", "Ty_Shui", "Ty_Huo", "Ty_Tu"};
    // Races count from 1 and the array from 0: race 1 gives "Ty_Jin" and race 5 "Ty_Tu", while 0
    // and 6 give an empty name.
    return race >= 1 && race <= std::ssize(kSprites) ? kSprites[race - 1] : "";
}

std::string GetBgSpriteName(int32_t dataIndex) {
    // Alternates the background from row to row. Comparing with 0 instead of 1 also handles
    // negative odd numbers, as -1 % 2 is -1 in C++.
    return dataIndex % 2 != 0 ? "Gang_Di_10" : "Gang_Di_9";
}

std::string FormatOfflineDuration(double utcTimestamp) {
    if (utcTimestamp == 0) return Localizer::GetString("ID_LUMOX_STATUS_ONLINE");
    // A time slightly ahead of the server's clock is cut to now, so the passed time can't become
    // negative. The test for 0 must stay above, since 0 means online and not a moment in the past.
    return Localizer::FormatPassedDuration(static_cast<int64_t>(std::clamp(utcTimestamp, 0.0, Now())));
}

double Now() {
    return Time::Now();
}

// The default is used only if there is no list under the name; an empty list gives an empty
// result. Entries that aren't numbers are dropped, so "3", "x", "5" becomes 3, 5 and positions may
// shift.
std::vector<int32_t> ParseIntergerArray(std::string_view name, const Value& obj, std::vector<int32_t> defaultValue) {
    const auto* entries = Dot::Find(name, obj).As<List>();
    if (!entries) return defaultValue;
    std::vector<int32_t> numbers;
    for (const Value& entry : *entries) {
        if (const auto number = ParseInt32(entry.ToText())) numbers.push_back(*number);
    }
    return numbers;
}

}  // namespace game::AllianceUtil
