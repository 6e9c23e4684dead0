#pragma once

#include "features/alliance/data/AllianceDetail.h"

namespace game::AllianceUtil {

// Helpers that read the data of the AllianceManager's parts.

// The next four can always be called; they return false or 0 if the hub has no alliance manager.
bool IsJoinedAlliance();
int32_t GetAllianceId();
/// True if the player is escorting a cart, which makes most fights impossible.
bool IsInTransferDart();
/// Like IsInTransferDart, but also shows a message that the given activity (a text id) isn't possible.
bool GetIsInTransferDart(const std::string& localizerId);

int64_t GetLocalUid();
bool IsLocalPlayer(int64_t uid);
/// Null until the member list has arrived.
std::shared_ptr<AllianceMember> GetLocalPlayer();

// Roles. All return false if the user isn't in the member list.
bool GetIsInAlliance(int64_t uid);
bool IsMember(int64_t uid);
bool IsOnlyAdmin(int64_t uid);
bool IsExtraOwner(int64_t uid);
/// Admin or higher.
bool IsOneOfAdmin(int64_t uid);
/// Uses the alliance's detail instead of the member list.
bool IsOwner(int64_t uid);
/// True if the local player is the owner or an extra owner, but not for an admin.
bool GetIsAdmin();
int32_t GetExtraOwnerNum();

/// GetMaxLevel and GetMaxTechLevel return -1 if the tables haven't been loaded.
int32_t GetMaxLevel();
int32_t GetMaxTechLevel();
// A level beyond the table's end is treated as the last one.
int32_t GetMaxMemberCount(int32_t level);
int32_t GetTodayDonateGoldLimit(int32_t level);
int32_t GetTodayDonateHCLimit(int32_t level);
int32_t GetLevelUpCost(int32_t targetLevel);
/// Logs an error and returns 0 for a level that isn't in the table.
int32_t GetTechLevelUpCost(int32_t targetLevel);
int32_t GetMaxSkillLevel();
/// The learned level, limited by the alliance's technology level.
int32_t GetSkillLevel(const std::string& skillName);

int32_t GetCopyUnlockNum();
/// Remaining dungeon challenges today. May be negative.
int32_t GetResidueChallengeNum();

// The conditions for the red points of the hall and the main screen.
/// True if the local player can apply for the race battle now.
bool GetIsMeetApplyCondition();
bool GetIsCanAllocationGift();
/// True if the local player owns the alliance and can still give out race battle awards.
bool GetIsResidueGift();
bool GetIsCanShowAdminRedPoint();

/// Opens the hall, or the list of alliances if the player has none. The parameter may be a table with the hall's "tab".
void OpenHud(const Value& param = {});

/// Formats a number with separators, such as "1 234 567".
std::string ToTFS(int64_t value);
std::string GetRoleName(eAllianceMemberRole role);
std::string GetRaceSpriteName(int32_t race);
std::string GetBgSpriteName(int32_t dataIndex);
/// "Online" for 0, otherwise the time that has passed since then.
std::string FormatOfflineDuration(double utcTimestamp);
/// The server's time in seconds.
double Now();
std::vector<int32_t> ParseIntergerArray(std::string_view name, const Value& obj, std::vector<int32_t> defaultValue);

}  // namespace game::AllianceUtil
