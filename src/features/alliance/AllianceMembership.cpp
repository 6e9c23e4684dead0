/*
 * Sends the player's alliance requests and keeps the local alliance data in step with replies and
 * pushed application events. A typical request hands the API a chain: a local change that runs
 * only on success, then storage of the reply, then the caller's callback. Pushed events change the
 * same nodes without a request, so the helpers that drop applications accept one that is already
 * gone. After a direct change, the node's path is reported to its listeners, while data that may
 * be stale is marked dirty and requested again.
 */
#include "features/alliance/AllianceMembership.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/maths/Clamp.h"
#include "engine/ui/text/SymbolText.h"
#include "features/alliance/AllianceAPI.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/InviteData.h"
#include "features/alliance/legion/LegionModel.h"
#include "gamedata/Messages.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/events/EventManager.h"
#include "shell/events/SocialEvents.h"

namespace game {

using namespace QZ;

using AllianceUtil::GetAllianceId;
using AllianceUtil::GetLocalUid;
using AllianceUtil::IsLocalPlayer;
using Lumox::InviteData;

namespace {

constexpr double kDetailLifeSeconds = 300;

// Ids for ShowMessage. The role message takes the player as parameter 0 and the role as 1, those
// about joining, leaving and kicking take just the player, and the notice message takes none.
constexpr int32_t kRoleChanged = 901049;
constexpr int32_t kMemberJoined = 901051;
constexpr int32_t kMemberLeft = 901052;
constexpr int32_t kMemberKicked = 901053;
constexpr int32_t kNoticeChanged = 901057;

void ShowAbout(int32_t messageId, const std::string& playerName) {
    ShowMessage(messageId, {{"0", SymbolText::Escape(playerName)}});
}

// Needed after each direct write to a node's fields, since the assignment alone informs no
// listener. It requests nothing, unlike MarkDirty.
void Notify(const std::string& path) {
    GameDataLumoxManager::Instance().SetDirty(path);
}

bool IsAdministrator() {
    return AllianceUtil::IsOneOfAdmin(GetLocalUid());
}

// LegionModel is handed the applications separately from the node. It is updated before the
// notification, so that a listener finds both in agreement.
void NotifyOwnApplications(const AllianceAccountApplies& own) {
    LegionModel::GetInstance().SetApplyItemDatas(own.AccountApplies);
    Notify(AllianceMembership::accountAppliesDataId);
}

/// Wraps a callback. After a refusal, also fetches this data again: another administrator may have been faster.
AllianceMembership::Done OrRefetch(const char* path, const AllianceMembership::Done& done) {
    AllianceMembership& membership = AllianceMembership::Instance();
    // The path is captured as a bare pointer, so it must outlive the request, as the static data
    // ids do. It is marked dirty before the callback runs.
    const auto onReply = [&membership, path, done](bool success) {
        if (!success) membership.MarkDirty(path);
        done(success);
    };
    return {&membership, onReply};
}

// An id that can't be parsed gives an empty result and a warning, and the callers then leave the
// local data as it is.
std::optional<int32_t> ReadAllianceId(const InviteData& invite) {
    const auto aid = ParseInt32(invite.OrgnizationId.ToText());
    if (!aid) Debug::LogWarning("The application {0} names no alliance and is ignored", invite.Id);
    return aid;
}

}  // namespace

// Ties paths to the requests that refill them. A node that is to be marked dirty needs an entry
// here. Detail and members also get a lifetime of 300 seconds, which is five minutes; the two
// lists of applicants and alliances get none.
AllianceMembership::AllianceMembership(AllianceAPI& api)
    : AlliancePart(api),
      mDataMetas({{accountDataId},
                  {accountAppliesDataId},
                  {detailDataId, [this] { RequestAllianceDetail(); }, kDetailLifeSeconds},
                  {detailAppliesDataId, [this] { RequestAllianceApplyList(); }},
                  {detailMembersDataId, [this] { RequestAllianceMemberList(); }, kDetailLifeSeconds},
                  {listDataId, [this] { RequestAllianceList(); }}}) {}

// Any role other than the two named here becomes "member".
std::string AllianceMembership::ToStrRole(eAllianceMemberRole role) {
    if (role == eAllianceMemberRole::ExtraOwner) return "vice_owner";
    return role == eAllianceMemberRole::Admin ? "admin" : "member";
}

void AllianceMembership::RequestAllianceList() {
    api.GetAllianceList(Fetch());
}

void AllianceMembership::SearchAllianceList(const std::string& input) {
    api.SearchAllianceList(input, Fetch());
}

void AllianceMembership::CreateAlliance(const std::string& name) {
    api.CreateAlliance(name, 0, Merge());
}

void AllianceMembership::ApplyRequest(int32_t aid) {
    const auto add = [this, aid] {
        // The application may have been stored since the request was sent; a second entry for the
        // same alliance would be a duplicate.
        if (AccountApplies->Find(aid)) return;
        AccountApplies->Add(std::make_shared<AllianceApply>(AllianceApply{.AllianceId = aid}));
        NotifyOwnApplications(*AccountApplies);
    };
    api.ApplyRequest(aid, Chain(Agreed(add), Merge()));
}

void AllianceMembership::CancelRequest(int32_t aid) {
    const auto remove = [this, aid] { DropOwnApplication(aid); };
    api.CancelRequest(aid, Chain(Agreed(remove), Merge()));
}

// On success, the account is changed before LegionModel and the listeners hear of it. That
// notification is also what closes open screens that are for members only.
void AllianceMembership::LeaveAlliance(const Done& done) {
    const auto leave = [this] {
        Account->State = eAllianceState::Leaved;
        Account->LeaveTime = AllianceUtil::Now();
        LegionModel::GetInstance().SetAllianceAccount(*Account);
        Notify(accountDataId);
    };
    api.LeaveAlliance(GetAllianceId(), Chain(Agreed(leave), Merge(done)));
}

void AllianceMembership::RequestAccount() {
    api.GetAlliance(Fetch());
}

void AllianceMembership::RequestAllianceDetail() {
    // The refresher can call this at a time when the player is in no alliance, and then there is
    // no alliance id to ask about.
    if (!AllianceUtil::IsJoinedAlliance())
        return Debug::LogWarning("not have alliance so cannot req alliance detailData");
    api.GetAllianceDetail(GetAllianceId(), Fetch());
}

void AllianceMembership::RequestAllianceMemberList() {
    if (!AllianceUtil::IsJoinedAlliance())
        return Debug::LogWarning("not have alliance so cannot req AllianceMemberList");
    api.GetAllianceMemberList(GetAllianceId(), Fetch());
}

// ReportSuccess stands first in the chain, so a callback that reads the nodes sees the values from
// before the donation. Merge(done) would reverse that order.
void AllianceMembership::AllianceDonate(int32_t gold, int32_t hc, const Done& done) {
    api.AllianceDonate(GetAllianceId(), gold, hc, Chain(ReportSuccess(done), Merge()));
}

// The reply is stored first, then the callback runs, and the lookup cache is filled last, so the
// callback can't count on the cache. A failed request gives null, which is no table and leaves the
// cache alone.
void AllianceMembership::GiveMonthCard(int64_t uid, const Done& done) {
    const auto onReply = [this, done](const Value& result) {
        FetchDataHandler(result);
        done(bool(result));
        if (const auto* table = result.As<Table>()) DataLookupsCache::Instance().CacheData(*table);
    };
    api.GiveMonthCard(GetAllianceId(), uid, {this, onReply});
}

void AllianceMembership::GetSkillList() {
    api.GetSkillList(GetLocalUid(), GetAllianceId(), Fetch());
}

// The returned value comes straight from the API call; the server's answer reaches the callback.
bool AllianceMembership::LearnSkill(int32_t fromLevel, const std::string& skillName, const Done& done) {
    return api.LearnSkill(GetLocalUid(), GetAllianceId(), fromLevel, skillName, Fetch(done));
}

void AllianceMembership::RequestAllianceApplyList() {
    api.GetAllianceApplyList(GetAllianceId(), Fetch());
}

void AllianceMembership::AcceptAllianceApplyRequest(int64_t uid, const Done& done) {
    const auto accept = [this, uid] {
        // The sum is made in 64 bits, because 2147483647 + 1 would overflow an int32_t. The count
        // is raised before DropApplicant, so that the notification sent for a listed applicant
        // covers it too.
        Detail->MemberCount = ClampToInt32(int64_t{Detail->MemberCount} + 1);
        DropApplicant(uid);
    };
    api.AcceptAllianceApplyRequest(GetAllianceId(), uid,
                                   Chain(Agreed(accept), Merge(OrRefetch(detailAppliesDataId, done))));
}

void AllianceMembership::RejectAllianceApplyRequest(int64_t uid, const Done& done) {
    const auto reject = [this, uid] { DropApplicant(uid); };
    api.RejectAllianceApplyRequest(GetAllianceId(), uid, false,
                                   Chain(Agreed(reject), Merge(OrRefetch(detailAppliesDataId, done))));
}

void AllianceMembership::AdminRemoveMember(int64_t uid) {
    api.AllianceAdminRemoveMember(GetAllianceId(), uid, Merge());
}

void AllianceMembership::OwnerAppoint(int64_t uid, eAllianceMemberRole role) {
    api.AllianceOwnerPromote(GetAllianceId(), uid, ToStrRole(role), Merge());
}

void AllianceMembership::OwnerDegrade(int64_t uid, eAllianceMemberRole role) {
    api.AllianceOwnerDemote(GetAllianceId(), uid, ToStrRole(role), Merge());
}

void AllianceMembership::OwnerTransfer(int64_t uid) {
    api.AllianceOwnerTransfer(GetAllianceId(), uid, Merge());
}

// Subtracts in 64 bits and clamps to the int32_t range, not to zero: a balance of 500 and a cost
// of 200 leave 300. Callers must notify the listeners of the detail themselves.
void AllianceMembership::Pay(int32_t cost) {
    Detail->Balance = ClampToInt32(int64_t{Detail->Balance} - cost);
}

// The cost is looked up by the target level, and the level is set rather than incremented.
// Listeners are notified after both changes, so they never see the new balance with the old level.
// The reply is merged afterwards and has the last word.
void AllianceMembership::AdminLevelup(int32_t from, int32_t to, const Done& done) {
    const auto raise = [this, to] {
        Pay(AllianceUtil::GetLevelUpCost(to));
        Detail->Level = to;
        Notify(detailDataId);
    };
    api.AdminLevelup(GetAllianceId(), from, to, Chain(Agreed(raise), Merge(OrRefetch(detailDataId, done))));
}

void AllianceMembership::AdminTechLevelUp(int32_t from, int32_t to, const Done& done) {
    const auto raise = [this, to] {
        Pay(AllianceUtil::GetTechLevelUpCost(to));
        Detail->TechnologyLevel = to;
        Notify(detailDataId);
    };
    api.AdminTechLevelUp(GetAllianceId(), from, to, Chain(Agreed(raise), Fetch(OrRefetch(detailDataId, done))));
}

void AllianceMembership::AdminNotice(const std::string& notice, const Done& done) {
    // The text is captured by value, because the caller's string may be gone when the reply
    // arrives.
    const auto change = [this, notice] {
        Detail->Notice = notice;
        Notify(detailDataId);
    };
    api.AdminNotice(GetAllianceId(), notice, Chain(Agreed(change), Merge(done)));
}

void AllianceMembership::AdminRename(const std::string& name, const Done& done) {
    const auto change = [this, name] {
        Detail->Name = name;
        Notify(detailDataId);
    };
    // The request carries the icon as well, so the current one is sent along with the new name.
    api.LegionRename(GetAllianceId(), name, Detail->IconID, Chain(Agreed(change), Merge(done)));
}

void AllianceMembership::OnApplied() {
    if (!IsAdministrator()) return;
    MarkDirty(detailDataId);
    MarkDirty(detailAppliesDataId);
    // Counts the application at once instead of waiting for the refetch. The check stops at the
    // largest int32_t, where an increment would overflow.
    if (Detail->ApplyCount < std::numeric_limits<int32_t>::max()) ++Detail->ApplyCount;
    EventManager::Raise(OnAllianceApplyEvent{.ApplyCount = 1});
}

// The same message reaches the applicant, who joins, and others, for whom the applicant is
// dropped. The new member isn't counted here, so the detail is marked dirty.
void AllianceMembership::OnApplicationAccepted(const InviteData& invite) {
    if (IsLocalPlayer(invite.SenderUid)) return Join(invite);
    MarkDirty(detailDataId);
    DropApplicant(invite.SenderUid);
}

void AllianceMembership::OnApplicationRejected(const InviteData& invite) {
    OnApplicationEnded(invite, false);
}

void AllianceMembership::OnApplicationWithdrawn(const InviteData& invite) {
    OnApplicationEnded(invite, true);
}

// Without a readable alliance id nothing changes. Otherwise the account is completed before
// LegionModel and the listeners see it, so neither meets a joined state with the old id.
void AllianceMembership::Join(const InviteData& invite) {
    const auto aid = ReadAllianceId(invite);
    if (!aid) return;
    Account->State = eAllianceState::Joined;
    Account->AllianceId = *aid;
    Account->ApplyTime = invite.SendTime;
    Account->JoinTime = AllianceUtil::Now();
    Account->History.push_back(*aid);
    // The cached data may be that of the player's previous alliance.
    MarkDirty(detailDataId);
    MarkDirty(detailMembersDataId);
    LegionModel::GetInstance().SetAllianceAccount(*Account);
    Notify(accountDataId);
}

// For the player's own application it makes no difference how it ended; the flag matters just for
// the administrators' count.
void AllianceMembership::OnApplicationEnded(const InviteData& invite, bool isWithdrawn) {
    if (!IsLocalPlayer(invite.SenderUid)) return DropApplicant(invite.SenderUid, isWithdrawn);
    if (const auto aid = ReadAllianceId(invite)) DropOwnApplication(*aid);
}

// Both the reply to a cancellation and a pushed message can lead here. Whichever comes second
// finds nothing and notifies nobody.
void AllianceMembership::DropOwnApplication(int32_t aid) {
    if (!AccountApplies->Find(aid)) return;
    AccountApplies->Remove(aid);
    NotifyOwnApplications(*AccountApplies);
}

void AllianceMembership::DropApplicant(int64_t uid, bool isWithdrawn) {
    if (!IsAdministrator()) return;
    // If the application isn't in the list, this player may have answered it, which has already reduced ApplyCount.
    const bool isListed = DetailApplies->Find(uid) != nullptr;
    // The lookup has to come before the removal, which would make every applicant look unlisted.
    DetailApplies->Remove(uid);
    if (isListed || isWithdrawn) {
        // Keeps the count from going below zero: 3 becomes 2, while 0 is first raised to 1 and so
        // stays 0. A withdrawal counts even if unlisted, since no administrator's answer has
        // reduced the count for it.
        Detail->ApplyCount = std::max(Detail->ApplyCount, 1) - 1;
        Notify(detailDataId);
    }
    if (isListed) Notify(detailAppliesDataId);
    EventManager::Raise(OnAllianceApplyEvent{.ApplyCount = 0});
}

// Only shows messages and changes no data. An update without a notice text stays silent, and so
// does one that empties the notice. Unknown messages are ignored.
void AllianceMembership::Announce(const std::string& message, const Value& payload) const {
    if (message == "update") {
        if (!Dot::String("alliance.detail.notice", payload, "").empty()) ShowMessage(kNoticeChanged);
    } else if (message == "join") {
        const std::string name = Dot::String("member.name", payload, "");
        if (name.empty()) Debug::LogError("alliance join name=null");
        else ShowAbout(kMemberJoined, name);
    } else if (message == "leave" || message == "kick") {
        Debug::Log("<color=green>alliance push message={0}</color>", message);
        const std::string name = Dot::String("alliance.op.targetName", payload, "");
        if (!name.empty()) ShowAbout(message == "leave" ? kMemberLeft : kMemberKicked, name);
    } else if (message == "promote" || message == "demote") {
        Debug::Log("<color=green>alliance push message={0}</color>", message);
        ShowRoleChange(payload);
    }
}

void AllianceMembership::ShowRoleChange(const Value& payload) const {
    const Table changed = Dot::Object(detailMembersDataId, payload);
    // With no entry or several, it isn't clear whose role the message is about. The entry's key is
    // the member's uid.
    if (changed.Size() != 1) return;
    const auto& [key, entry] = *changed.begin();
    const auto uid = ParseInt64(key);
    if (!uid) return;
    // The payload supplies the uid and the role; the name comes from the local member list, so the
    // member must already be loaded.
    const auto member = DetailMembers->Find(*uid);
    if (!member) return Debug::LogError("alliance op DetailMembers.Find(uid) =null");

    // A missing role reads as 0. The cast checks nothing, so a number without a role name is
    // caught by the empty name below.
    const auto role = static_cast<eAllianceMemberRole>(Dot::Integer("role", entry, 0));
    const std::string roleName = role == eAllianceMemberRole::Member
                                     ? Localizer::GetString("ID_ALLIANCE_ROLE_COMMON_MEMBER_NAME")
                                     : AllianceUtil::GetRoleName(role);
    if (roleName.empty()) return Debug::LogError("alliance op role error");
    ShowMessage(kRoleChanged, {{"0", SymbolText::Escape(member->Name)}, {"1", roleName}});
}

}  // namespace game
