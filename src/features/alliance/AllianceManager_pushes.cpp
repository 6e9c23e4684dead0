/*
 * Turns the server's pushes and invitations into messages on the screen and changes to the cached
 * alliance data. Async only announces what a push says. The invitation handlers first sort by
 * catalogue, then by whether the local player sent the application: the sender's own account
 * changes, while an administrator's list of applicants and its count are adjusted. Data that can
 * be corrected locally is changed first and then reported with Notify, so that listeners read the
 * new values; the rest is marked dirty or requested again.
 */
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/ui/text/SymbolText.h"
#include "features/alliance/AllianceManager.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/InviteData.h"
#include "features/alliance/legion/LegionEvent.h"
#include "features/alliance/legion/LegionModel.h"
#include "gamedata/Messages.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/SocialEvents.h"

namespace game {

using namespace QZ;

namespace {

using AllianceUtil::IsLocalPlayer;
using Lumox::InviteData;

constexpr int32_t kRoleChanged = 901049;
constexpr int32_t kMemberJoined = 901051;
constexpr int32_t kMemberLeft = 901052;
constexpr int32_t kMemberKicked = 901053;
constexpr int32_t kNoticeChanged = 901057;
constexpr int32_t kHelpAgreed = 902088;
constexpr int32_t kHelpRejected = 902092;

// Escapes the name, because it is a player's own text and is inserted into a message with its own
// formatting.
void ShowAbout(int32_t messageId, const std::string& playerName) {
    ShowMessage(messageId, {{"0", SymbolText::Escape(playerName)}});
}

void Notify(const std::string& path) {
    GameDataLumoxManager::Instance().SetDirty(path);
}

bool IsAdministrator() {
    return AllianceUtil::IsOneOfAdmin(AllianceUtil::GetLocalUid());
}

// Reads the id through its text form, so 17 and "42" are both accepted. Text that isn't a number
// gives no id, and the callers then leave the account as it is.
std::optional<int32_t> GetAllianceId(const InviteData& invite) {
    const auto aid = ParseInt32(invite.OrgnizationId.ToText());
    if (!aid) Debug::LogWarning("The application {0} names no alliance and is ignored", invite.Id);
    return aid;
}

}  // namespace

void AllianceManager::Async(const std::string& message, const Value& payload) {
    // The legion event gets every push, including those that nothing below handles.
    GetLegionEvent().OnAlliancePush(message, payload);
    if (message == "update") {
        // An update without a notice, or with an empty one, shows nothing.
        if (!Dot::String("alliance.detail.notice", payload, "").empty()) ShowMessage(kNoticeChanged);
    } else if (message == "join") {
        const std::string name = Dot::String("member.name", payload, "");
        if (name.empty()) Debug::LogError("alliance join name=null");
        else ShowAbout(kMemberJoined, name);
    } else if (message == "leave" || message == "kick") {
        Debug::Log("<color=green>alliance push message={0}</color>", message);
        const std::string name = Dot::String("alliance.op.targetName", payload, "");
        // A missing name is passed over silently here, whereas a join without a name logs an
        // error.
        if (!name.empty()) ShowAbout(message == "leave" ? kMemberLeft : kMemberKicked, name);
    } else if (message == "promote" || message == "demote") {
        Debug::Log("<color=green>alliance push message={0}</color>", message);
        ShowRoleChange(payload);
    }
}

// Announces a new role from the changed member row in the push. For {"13": {"role": 3}} it looks
// up member 13 in the cached list and shows that member's name with the name of role 3.
void AllianceManager::ShowRoleChange(const Value& payload) const {
    const Table changed = Dot::Object(detailMembersDataId, payload);
    // The message has room for one player, so a push with no rows or several is not announced. The
    // check also makes it valid to dereference begin().
    if (changed.Size() != 1) return;
    const auto& [key, entry] = *changed.begin();
    const auto uid = ParseInt64(key);
    if (!uid) return;
    // The name comes from the cached row, because the push may hold only the changed fields.
    const auto member = DetailMembers->Find(*uid);
    if (!member) return Debug::LogError("alliance op DetailMembers.Find(uid) =null");

    const auto role = static_cast<eAllianceMemberRole>(Dot::Integer("role", entry, 0));
    // Plain members have a text of their own; the other roles are named by GetRoleName, whose
    // empty result counts as an unknown role.
    const std::string roleName = role == eAllianceMemberRole::Member
                                     ? Localizer::GetString("ID_ALLIANCE_ROLE_COMMON_MEMBER_NAME")
                                     : AllianceUtil::GetRoleName(role);
    if (roleName.empty()) return Debug::LogError("alliance op role error");
    ShowMessage(kRoleChanged, {{"0", SymbolText::Escape(member->Name)}, {"1", roleName}});
}

void AllianceManager::OnRequest(const InviteData& invite) {
    // Only a player among the receivers has a list of help requests to bring up to date.
    if (invite.Catalog == escortHelpCatalog && std::ranges::any_of(invite.ReceiverUids, IsLocalPlayer))
        GetHelpApplyInfo();
    if (invite.Catalog != inviteCatalog || !IsAdministrator()) return;
    MarkDirty(detailDataId);
    MarkDirty(detailAppliesDataId);
    // The count rises at once, without waiting for the fetch that the dirty marks ask for. The
    // check keeps the signed counter from overflowing.
    if (Detail->ApplyCount < std::numeric_limits<int32_t>::max()) ++Detail->ApplyCount;
    EventManager::Raise(OnAllianceApplyEvent{.ApplyCount = 1});
}

void AllianceManager::OnAccept(const InviteData& invite) {
    if (invite.Catalog == escortHelpCatalog) return OnHelpAnswered(invite, kHelpAgreed, "agree");
    if (invite.Catalog != inviteCatalog) return;
    if (IsLocalPlayer(invite.SenderUid)) return Join(invite);
    // Marked for every member who isn't the sender, while DropApplicant acts only for
    // administrators.
    MarkDirty(detailDataId);
    DropApplicant(invite.SenderUid, false);
}

void AllianceManager::OnReject(const InviteData& invite) {
    if (invite.Catalog == escortHelpCatalog) return OnHelpAnswered(invite, kHelpRejected, "reject");
    if (invite.Catalog != inviteCatalog) return;
    if (IsLocalPlayer(invite.SenderUid)) DropOwnApplication(invite);
    else DropApplicant(invite.SenderUid, false);
}

void AllianceManager::OnRemove(const InviteData& invite) {
    if (invite.Catalog == escortHelpCatalog) return GetHelpApplyInfo();
    if (invite.Catalog != inviteCatalog) return;
    // The flag tells DropApplicant that the applicant withdrew, so the count must fall even if the
    // application isn't in the cached list.
    if (IsLocalPlayer(invite.SenderUid)) DropOwnApplication(invite);
    else DropApplicant(invite.SenderUid, true);
}

void AllianceManager::OnRemoveTarget(const Lumox::RemoveData& remove) {
    const auto uid = ParseInt64(remove.TargetUid);
    if (remove.Catalog != escortHelpCatalog || !uid || !HelpApplyInfo->Find(*uid)) return;
    HelpApplyInfo->Remove(remove.Id);
    Notify(helpApplyDataId);
}

// Requests the list of helpers again before anything else, so it is updated even if the name is
// missing. The name is looked up under the answering player's uid, as in "13.name".
void AllianceManager::OnHelpAnswered(const InviteData& invite, int32_t messageId, std::string_view answer) {
    GetApplyHelpInfo();
    const std::string name = Dot::String(ToText(invite.OpUid) + ".name", invite.Infos, "");
    if (name.empty()) return Debug::LogError("{0} Name=null", answer);
    // The player who gave the answer needs no message about it.
    if (!IsLocalPlayer(invite.OpUid)) ShowAbout(messageId, name);
}

// Makes the local player a member as soon as the application is accepted. The account is complete
// before it is handed to the legion model and before Notify, so neither sees a joined state with
// the old alliance id.
void AllianceManager::Join(const InviteData& invite) {
    const auto aid = GetAllianceId(invite);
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

void AllianceManager::DropOwnApplication(const InviteData& invite) {
    const auto aid = GetAllianceId(invite);
    // An application that is already gone changes nothing, so a repeated invitation causes no
    // second notification.
    if (!aid || !AccountApplies->Find(*aid)) return;
    AccountApplies->Remove(*aid);
    LegionModel::GetInstance().SetApplyItemDatas(AccountApplies->AccountApplies);
    Notify(accountAppliesDataId);
}

void AllianceManager::DropApplicant(int64_t uid, bool isWithdrawn) {
    if (!IsAdministrator()) return;
    // If the application isn't in the list, this player may have answered it, which has already reduced ApplyCount.
    const bool isListed = DetailApplies->Find(uid) != nullptr;
    DetailApplies->Remove(uid);
    if (isListed || isWithdrawn) {
        // Never falls below zero: 3 becomes 2, 1 becomes 0, and 0 stays 0.
        Detail->ApplyCount = std::max(Detail->ApplyCount, 1) - 1;
        Notify(detailDataId);
    }
    if (isListed) Notify(detailAppliesDataId);
    // Raised even if nothing was removed. OnRequest raises the same event with 1 for a new
    // application.
    EventManager::Raise(OnAllianceApplyEvent{.ApplyCount = 0});
}

}  // namespace game
