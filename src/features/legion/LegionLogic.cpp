/*
 * Turns legion events into server requests and feeds the replies into the data nodes. Initialize
 * creates the request object and subscribes the handlers, and Dispose unsubscribes the same ones.
 * A handler checks what it can locally, may name the errors it can explain through Expecting, and
 * then sends its request. Replies mostly pass through Process, so a follow-up step runs only after
 * new data is in place. Pushed messages arrive in Async, which refetches data or clears the model.
 */
#include "features/legion/LegionLogic.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "features/alliance/AllianceScreen.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/legion/LegionEvent.h"
#include "features/alliance/legion/LegionModel.h"
#include "features/friends/FriendManager.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/OpenGuarded.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LegionLogic)

namespace {

// Applying and withdrawing share this wait, see TakeApplyTurn.
constexpr double kApplyGuardSeconds = 0.5;
constexpr double kLogRefetchSeconds = 10;
constexpr int32_t kFriendListFull = 901068;
constexpr int32_t kAlreadyFriend = 902238;

LegionData& Legion() {
    return LegionModel::GetInstance().legionData;
}

// Read anew at each call, so a request sent from a confirmation or a reply uses the id the model
// holds at that moment.
int32_t Aid() {
    return Legion().legionID;
}

/// A reply handler that updates the data nodes, and then calls `then`. Does nothing if the reply is empty.
AllianceAPI::DataHandler Process(bool merge, const Action<>& then) {
    // Both values are captured by copy, because the reply can arrive after the caller has
    // returned. `then` comes last so that it can read the data of this reply.
    return [merge, then](const Value& result) {
        if (!result) return;
        GameDataLumoxManager::Instance().ProcessIncomingData(result, merge);
        then();
    };
}

AllianceAPI::DataHandler Update(const Action<>& then = {}) {
    return Process(false, then);
}

// OnSendGetLegionMessages depends on merging: its reply adds to the messages that the node already
// holds.
AllianceAPI::DataHandler Merge(const Action<>& then = {}) {
    return Process(true, then);
}

}  // namespace

LegionLogic* LegionLogic::GetInstance() {
    return Lumox::Hub::Exists() ? Lumox::Hub::Instance().GetManager<LegionLogic>() : nullptr;
}

// The one list of events and handlers, used both for adding and for removing, so the two can't get
// out of step. A new event needs a line here and nothing in Initialize or Dispose. The handlers
// have different signatures, which is why the visitor is a template parameter.
template <class Visit>
void LegionLogic::ForEachHandler(const Visit& visit) {
    LegionEvent& events = GetLegionEvent();
    visit(events.LegionShowUI, &LegionLogic::ShowUI);
    visit(events.SearchQuickJoinLegion, &LegionLogic::OnSearchQuickJoinLegion);
    visit(events.SearchLegion, &LegionLogic::SearchLegionList);
    visit(events.SendCreateLegionMsg, &LegionLogic::OnSendCreateLegionMsg);
    visit(events.OpenManagerMenu, &LegionLogic::OnOpenManagerMenu);
    visit(events.SendLegionMail, &LegionLogic::OnSendLegionMail);
    visit(events.SendRejectTotalRequestJoin, &LegionLogic::OnSendRejectTotalRequestJoin);
    visit(events.SendRejectRequestJoin, &LegionLogic::OnSendRejectRequestJoin);
    visit(events.SendConsentRequestJoin, &LegionLogic::OnSendConsentRequestJoin);
    visit(events.SendSaveLimit, &LegionLogic::OnSendSaveLimit);
    visit(events.SendApplyJoinLegion, &LegionLogic::OnSendApplyJoinLegion);
    visit(events.SendCancelApplyJoinLegion, &LegionLogic::OnSendCancelApplyJoinLegion);
    visit(events.SendSaveLegionNotice, &LegionLogic::OnSendSaveLegionNotice);
    visit(events.SendLeaveLegion, &LegionLogic::OnSendLeaveLegion);
    visit(events.SendMemberPromote, &LegionLogic::OnSendMemberPromote);
    visit(events.SendMemberDemote, &LegionLogic::OnSendMemberDemote);
    visit(events.SendMemberGiveOwner, &LegionLogic::OnSendMemberGiveOwner);
    visit(events.SendMemberKickOut, &LegionLogic::OnSendMemberKickOut);
    visit(events.SendMemberAddFriend, &LegionLogic::OnSendMemberAddFriend);
    visit(events.OpenMemberTalk, &LegionLogic::OnOpenMemberTalk);
    visit(events.SendGoldDonate, &LegionLogic::OnSendGoldDonate);
    visit(events.SendDiamandDonate, &LegionLogic::OnSendDiamandDonate);
    visit(events.SendLuxuryDonate, &LegionLogic::OnSendLuxuryDonate);
    visit(events.SendGetLegionMessages, &LegionLogic::OnSendGetLegionMessages);
    visit(events.SendGiveMonthCard, &LegionLogic::OnSendGiveMonthCard);
    visit(events.OnAlliancePush, &LegionLogic::Async);
}

void LegionLogic::Initialize(const Lumox::Config&) {
    // Must come before the subscriptions, since the handlers use Api without checking it.
    Api = std::make_unique<AllianceAPI>();
    ForEachHandler([this](auto& event, auto handler) { event.Add(this, handler); });
}

void LegionLogic::Dispose() {
    ForEachHandler([this](auto& event, auto handler) { event.Remove(this, handler); });
}

void LegionLogic::OnLoggedIn() {
    // Usually, the alliance manager has already removed the entry.
    Lumox::LoginManager::Instance().LoginData().Remove("alliance");
}

void LegionLogic::Disconnect(bool) {
    // Replaces the whole model, so that nothing of this session's legion or search list is left
    // for the next one.
    LegionModel::GetInstance() = {};
    State = Lumox::SubSystemState::Disconnected;
}

// Outside a legion, only the player's own "join" matters, and it fetches the legion. Inside one, a
// message about somebody else refetches the members, while the player's own "leave" or "kick"
// clears the legion. The player's own "join" does nothing if the model already has the legion.
void LegionLogic::Async(const std::string& message, const Value& payload) {
    if (message != "join" && message != "leave" && message != "kick") return;
    // A payload without a uid is read as uid 0.
    const bool isAboutPlayer = AllianceUtil::IsLocalPlayer(Dot::Long("member.uid", payload, 0));
    LegionModel& model = LegionModel::GetInstance();
    if (!model.isJoinedLegion) {
        if (isAboutPlayer && message == "join") SendGetAlliance();
    } else if (!isAboutPlayer) {
        RequestMembers();
    } else if (message != "join") {
        // The model is cleared before the notification, so listeners already find the player
        // outside a legion.
        model.isJoinedLegion = false;
        model.legionData = {};
        GetLegionEvent().NotifyByKickOut();
    }
}

// Replaces the handler set by an earlier call, so errors of different requests don't add up. Call
// it right before the request it is meant for.
AllianceAPI& LegionLogic::Expecting(std::vector<KnownError> errors) {
    Api->ExceptionFun = [errors = std::move(errors)](const std::string& error) {
        // The whole text has to match: an entry for "full" doesn't catch "rankFull". An unlisted
        // error returns false and is left to whoever called the handler.
        const auto known = std::ranges::find(errors, error, &KnownError::error);
        if (known == errors.end()) return false;
        ShowNotice(known->textId);
        // Runs after the notice has been requested, for example to reload a list that the error
        // has shown to be out of date.
        known->then();
        return true;
    };
    return *Api;
}

void LegionLogic::ShowUI() {
    LegionModel& model = LegionModel::GetInstance();
    if (model.isJoinedLegion) {
        model.UpdateGrowth();
        // The texts of the log are in the language in which it arrived.
        if (Legion().messageLastTime > 0) model.SetLegionMessages(Alliance().TotalMessage->Members);
        // The screen opens with the data at hand; a reply to the request below updates it later.
        OpenView("ZVLegionMainMenu");
        const auto& members = Legion().listMember;
        // A differing count shows that the list is out of date: with 12 members listed and
        // currentPeopleNum at 13, the detail and the members are requested again.
        if (members.empty() || std::ssize(members) != Legion().currentPeopleNum) RequestDetail();
        return;
    }
    OpenView("ZVSearchJTMenu");
    const double now = Time::realtimeSinceStartup();
    // A list requested 8 seconds ago is shown again as it is. An empty list is requested at every
    // opening, whatever its age.
    if (!model.searchItemDatas.empty() && now - model.searchListTime <= AutoSearchListWaitTime) return;
    // The age counts from the sending of the request, not from its reply.
    model.searchListTime = now;
    Api->GetAllianceList(Update());
}

void LegionLogic::HideUI() {
    GetLegionEvent().CloseLegionHudUI();
}

void LegionLogic::SendGetAlliance() {
    Api->GetAlliance(Update());
}

void LegionLogic::RequestDetail() {
    // The members are requested only once the detail has been processed. If that reply is empty,
    // Process stops and the second request isn't sent.
    Api->GetAllianceDetail(Aid(), Update({this, &LegionLogic::RequestMembers}));
}

void LegionLogic::RequestMembers() {
    Api->GetAllianceMemberList(Aid(), Update());
}

void LegionLogic::RequestApplications() {
    Api->GetAllianceApplyList(Aid(), Update());
}

void LegionLogic::SearchLegionList(const std::string& text) {
    Api->SearchAllianceList(text, Update());
}

void LegionLogic::OnSearchQuickJoinLegion() {
    Expecting({{"no alliance", "ID_LEGION_NONE_TO_JOIN"},
               {"aid is not defined", "ID_LEGION_QUICK_JOIN_TOO_SOON"},
               {"Already in Alliance", "ID_LEGION_ALREADY_JOINED"}});
    Api->AutoJoinAlliance(Update());
}

void LegionLogic::OnSendCreateLegionMsg(const std::string& createName, const std::string& iconSptName) {
    // The cost is checked before the name: with 99 diamonds the player gets this notice even if
    // the name has a space. Exactly 100 is enough.
    if (BalanceResourceUtil::GetUserDiamond() < kCreateCost) return ShowNotice("ID_LEGION_CREATE_NEEDS_DIAMONDS");
    if (createName.find(' ') != createName.npos) return ShowNotice("ID_LEGION_NAME_HAS_SPACE");
    // The minimum length isn't checked here; the server's refusal is translated into a notice.
    Expecting({{"name_min_len", "ID_LEGION_NAME_TOO_SHORT"}});
    // The screen knows the badge by its sprite name, the request needs its id.
    Api->CreateAlliance(createName, LegionModel::GetBadgeId(iconSptName), Update());
}

bool LegionLogic::TakeApplyTurn() {
    const double now = Time::realtimeSinceStartup();
    if (now - _waitApplyOrCancelJoinCD < kApplyGuardSeconds) return false;
    // Only a granted turn restarts the wait. Taps at 0, 0.3 and 0.6 seconds give yes, no, yes,
    // because the third is measured from the first.
    _waitApplyOrCancelJoinCD = now;
    return true;
}

void LegionLogic::OnSendApplyJoinLegion(int32_t legionID) {
    // A tap that comes too soon is dropped without a notice.
    if (!TakeApplyTurn()) return;
    // An empty search text reloads the search list, here after a refusal because of the player's
    // level.
    const Action<> searchAgain{this, [this] { SearchLegionList(""); }};
    Expecting({{"inJoinInterval", "ID_LEGION_APPLY_TOO_SOON"},
               {"full", "ID_LEGION_APPLY_FULL"},
               {"Already in Alliance", "ID_LEGION_ALREADY_JOINED"},
               {"need levelup", "ID_LEGION_APPLY_LEVEL", searchAgain},
               {"send Invite too much", "ID_LEGION_APPLY_TOO_MANY"},
               {"NOT FOUND", "ID_LEGION_APPLY_REFUSED"}});
    Api->ApplyRequest(legionID, Update());
}

void LegionLogic::OnSendCancelApplyJoinLegion(int32_t legionID) {
    // Because the wait is shared, a withdrawal within half a second of applying is dropped too.
    if (TakeApplyTurn()) Api->CancelRequest(legionID, Update());
}

void LegionLogic::OnOpenManagerMenu() {
    OpenView("ZVLegionManagerMenu");
    // Sent after the view is opened, so the view has to cope with the list arriving later.
    RequestApplications();
}

void LegionLogic::OnSendConsentRequestJoin(int64_t uid) {
    // Both errors about a missing application reload the list, as the entry that was tapped is out
    // of date. A full legion leaves the list alone, since the application still stands.
    const Action<> refetch{this, &LegionLogic::RequestApplications};
    Expecting({{"alliance join invite mot found", "ID_LEGION_ACCEPT_FAILED", refetch},
               {"full", "ID_LEGION_ACCEPT_FULL"},
               {"NOT FOUND", "ID_LEGION_ACCEPT_GONE", refetch}});
    Api->AcceptAllianceApplyRequest(Aid(), uid, Update());
}

void LegionLogic::OnSendRejectRequestJoin(int64_t uid) {
    Api->RejectAllianceApplyRequest(Aid(), uid, false, Update());
}

void LegionLogic::OnSendRejectTotalRequestJoin() {
    // The flag asks for all applications to be rejected, so uid 0 stands for no particular
    // applicant.
    Api->RejectAllianceApplyRequest(Aid(), 0, true, Update());
}

void LegionLogic::OnSendSaveLimit(int32_t level, bool review) {
    // The tip is passed as the follow-up step, so it appears only after a reply with data.
    Api->SetLegionLimitRequest(Aid(), level, review, Update([] { ShowTip("ID_LEGION_LIMIT_SAVED"); }));
}

void LegionLogic::OnSendSaveLegionNotice(const std::string& notice) {
    if (notice.empty()) return ShowNotice("ID_LEGION_NOTICE_MISSING");
    // An empty notice is caught above, but whether the text differs from the present one is left
    // to the server.
    Expecting({{"noChanges", "ID_LEGION_NOTICE_EMPTY"}});
    Api->AdminNotice(Aid(), notice, Update([] { ShowTip("ID_LEGION_NOTICE_SAVED"); }));
}

void LegionLogic::OnSendLeaveLegion() {
    const auto own = Legion().userMemberData;
    // An owner can leave only as the last member: with currentPeopleNum at 1 the question is
    // asked, with 2 the notice appears. If the player's own entry isn't loaded, this check is
    // skipped.
    if (own && own->dutyType == eAllianceMemberRole::Owner && Legion().currentPeopleNum > 1)
        return ShowNotice("ID_LEGION_OWNER_STAYS");
    AskToConfirm("ID_LEGION_CONFIRM_LEAVE", {this, [this] { Api->LeaveAlliance(Aid(), Update()); }});
}

void LegionLogic::OnSendGetLegionMessages() {
    const double now = Time::realtimeSinceStartup();
    // After exactly 10 seconds the request is still held back; it has to be longer.
    if (now - Legion().messageLastRuntimeTime <= kLogRefetchSeconds) return;
    // Set before sending, so a refused request also starts the wait and can't be repeated at once.
    Legion().messageLastRuntimeTime = now;
    // Replies are appended to the node, which may still have the log of the player's previous legion.
    if (Legion().messageLastTime == 0) Alliance().TotalMessage->CleanUp();
    // The time of the newest message held goes with the request, and the reply is merged into the
    // log instead of replacing it.
    Api->AllianceGetMessages(Aid(), Legion().messageLastTime, Merge());
}

void LegionLogic::OnSendLegionMail(const std::string& title, const std::string& content,
                                   const Delegate<void()>& onRefused) {
    // Process would ignore an empty reply, but here the caller has to learn of it, so that the
    // mail can be given back to the player. Hence the separate handler around Merge.
    Api->AllianceMail(Aid(), title, content, [merge = Merge(), onRefused](const Value& result) {
        if (result) merge(result);
        else onRefused();
    });
}

// Shows the reason itself when it returns false, so the caller only has to stop. The daily limit
// comes before the money; if the player's own entry isn't loaded, only the money is checked.
bool LegionLogic::IsDonate(Currency type, int32_t many) {
    const auto own = Legion().userMemberData;
    if (own && own->todayDonateTimes >= LegionData::kDonationsPerDay) {
        ShowNotice("ID_LEGION_NO_DONATIONS_LEFT");
        return false;
    }
    const bool isGold = type == Currency::Gold;
    // Having exactly the amount is enough: 10000 gold allows the donation of 10000.
    if ((isGold ? BalanceResourceUtil::GetUserGold() : BalanceResourceUtil::GetUserDiamond()) >= many) return true;
    ShowNotice(isGold ? "ID_LEGION_LACKS_GOLD" : "ID_LEGION_LACKS_DIAMONDS");
    return false;
}

void LegionLogic::Donate(const std::string& name, Currency type, int32_t many) {
    // Runs after the reply has been merged, so a refused donation gets no thanks.
    const auto onDonated = [] {
        IgnoreSecondTap();
        ShowTip("ID_LEGION_DONATED");
    };
    // Only the kind of donation is sent. The amount serves the local check, so it has to agree
    // with what the server charges for that name.
    if (IsDonate(type, many)) Api->AllianceDonate(Aid(), name, Merge(onDonated));
}

void LegionLogic::OnSendGiveMonthCard(int64_t uid, const Delegate<void(int64_t)>& onResult) {
    Expecting({{"ID_ERROR_INSUFFICIENT_ITEMS", "ID_LEGION_LACKS_ITEMS"}});
    // Reports the uid only on success; an empty reply leaves onResult uncalled.
    Api->AllianceGiveMonthCard(Aid(), uid, Update([uid, onResult] { onResult(uid); }));
}

std::string LegionLogic::GetPromote(eAllianceMemberRole role) {
    // Any role other than Member gives "vice_owner", so a role that can't rise further isn't told
    // apart here.
    return role == eAllianceMemberRole::Member ? "admin" : "vice_owner";
}

std::string LegionLogic::GetDemote(eAllianceMemberRole role) {
    // Any role other than ExtraOwner gives "member", including Member itself.
    return role == eAllianceMemberRole::ExtraOwner ? "admin" : "member";
}

void LegionLogic::OnSendMemberPromote(int64_t uid) {
    // The new rank is worked out from the role in the local list, so for a uid that isn't in it
    // nothing is sent.
    const auto member = Legion().FindMember(uid);
    if (!member) return;
    Expecting({{"rankFull", "ID_LEGION_RANK_FULL"}, {"appoint failed", "ID_LEGION_PROMOTE_FAILED"}});
    Api->AllianceOwnerPromote(Aid(), uid, GetPromote(member->dutyType), Merge());
}

void LegionLogic::OnSendMemberDemote(int64_t uid) {
    const auto member = Legion().FindMember(uid);
    if (!member) return;
    Expecting({{"degrade failed", "ID_LEGION_DEMOTE_FAILED"}});
    Api->AllianceOwnerDemote(Aid(), uid, GetDemote(member->dutyType), Merge());
}

void LegionLogic::OnSendMemberGiveOwner(int64_t uid) {
    AskToConfirm("ID_LEGION_CONFIRM_GIVE_OWNER",
                 {this, [this, uid] { Api->AllianceOwnerTransfer(Aid(), uid, Merge()); }});
}

void LegionLogic::OnSendMemberKickOut(int64_t uid) {
    AskToConfirm("ID_LEGION_CONFIRM_KICK",
                 {this, [this, uid] { Api->AllianceAdminRemoveMember(Aid(), uid, Merge()); }});
}

void LegionLogic::OnSendMemberAddFriend(int64_t uid) {
    FriendManager& friends = FriendManager::Instance();
    if (friends.IsFriendListFull()) {
        ShowMessage(kFriendListFull);
        // Nothing has changed in the legion, but the member view blocks its button while adding a
        // friend, and this event lets it be tapped again.
        return GetLegionEvent().NotifyUpdateLegionData(Legion());
    }
    if (friends.MyFriends->Find(uid)) return ShowMessage(kAlreadyFriend);
    // The search takes text, and "#" marks it as a uid: member 12 is searched as "#12".
    friends.Search("#" + ToText(uid), [uid](const Value& result) {
        if (!result) {
            Debug::LogError("Search result=null");
            return GetLegionEvent().NotifyUpdateLegionData(Legion());
        }
        // For uid 12 this reads "friendsInfo.search.12.isFriend". The reply is checked as well as
        // the local list above; without that entry the player counts as no friend yet, and the
        // application view opens.
        if (Dot::Bool("friendsInfo.search." + ToText(uid) + ".isFriend", result, false))
            return ShowMessage(kAlreadyFriend);
        OpenView("FriendApplyUI", Table{{"uid", uid}, {"addWay", eFriendAddWay::Normal}});
    });
}

void LegionLogic::OnOpenMemberTalk(int64_t uid) {
    OpenView("FriendHud", Table{{"type", eFriendType::Recently}, {"uid", uid}});
}

}  // namespace game
