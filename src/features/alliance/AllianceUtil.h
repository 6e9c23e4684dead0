#pragma once

#include "features/alliance/data/AllianceDetail.h"

namespace game::AllianceUtil {

// Small questions about the player's alliance, answered from the AllianceManager's nodes.

// Any feature may ask these three: they are false while the hub has no alliance manager.
bool IsJoinedAlliance();
/// The player escorts a cart, which rules out most fights.
bool IsInTransferDart();
/// The same, and tells the player that the activity with this text id has to wait.
bool GetIsInTransferDart(const std::string& localizerId);

int64_t GetLocalUid();
bool IsLocalPlayer(int64_t uid);
/// Null until the member list has arrived.
std::shared_ptr<AllianceMember> GetLocalPlayer();

// Roles; false for a user who isn't in the member list.
bool GetIsInAlliance(int64_t uid);
bool IsMember(int64_t uid);
bool IsOnlyAdmin(int64_t uid);
bool IsExtraOwner(int64_t uid);
/// Admin or higher.
bool IsOneOfAdmin(int64_t uid);
/// Goes by the alliance's detail, not by the member list.
bool IsOwner(int64_t uid);
/// The local player is the owner or an extra owner; a plain admin doesn't count.
bool GetIsAdmin();
int32_t GetExtraOwnerNum();

/// -1 until the tables have arrived.
int32_t GetMaxLevel();
int32_t GetMaxTechLevel();
// A level above the table counts as its last one.
int32_t GetMaxMemberCount(int32_t level);
int32_t GetTodayDonateGoldLimit(int32_t level);
int32_t GetTodayDonateHCLimit(int32_t level);
int32_t GetLevelUpCost(int32_t targetLevel);
/// 0, with an error, outside the table.
int32_t GetTechLevelUpCost(int32_t targetLevel);
int32_t GetMaxSkillLevel();
/// The learned level, capped by the alliance's technology.
int32_t GetSkillLevel(const std::string& skillName);

int32_t GetCopyUnlockNum();
/// Dungeon challenges left today; below 1 means none.
int32_t GetResidueChallengeNum();

// The conditions behind the red points of the hall and the main screen.
/// The local player could apply for the race battle now.
bool GetIsMeetApplyCondition();
bool GetIsCanAllocationGift();
/// The local player owns the alliance and has race battle awards to hand out.
bool GetIsResidueGift();
bool GetIsCanShowAdminRedPoint();

/// Opens the hall, or the list of alliances for a player who has none. The parameter may name a "tab" of the hall.
void OpenHud(const Value& param = {});

/// "1 234 567"
std::string ToTFS(int64_t value);
std::string GetRoleName(eAllianceMemberRole role);
std::string GetRaceSpriteName(int32_t race);
std::string GetBgSpriteName(int32_t dataIndex);
/// "Online" for 0, else how long ago the moment was.
std::string FormatOfflineDuration(double utcTimestamp);
/// Server seconds.
double Now();
std::vector<int32_t> ParseIntergerArray(std::string_view name, const Value& obj, std::vector<int32_t> defaultValue);

}  // namespace game::AllianceUtil
