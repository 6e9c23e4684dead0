/*
 * Keeps the friend lists in step with the FriendsManager and tells the screens about changes
 * through events. An action of the player goes to the manager and announces its status at once,
 * while entries are added and removed by the handlers of the manager's notifications. The online
 * state is kept apart from this: OnPlayerStatusUpdate marks a friend as online, and the
 * CheckOnline task marks them as offline after a silence. When a lost push connection returns, the
 * lists are fetched again.
 */
#include "dungeon/social/FriendsListHandler.h"

#include "content/texts/Localizer.h"
#include "dungeon/hud/modal/UIModalModel.h"
#include "dungeon/social/ShowRefusal.h"
#include "engine/frame/Clock.h"
#include "engine/ui/text/SymbolText.h"
#include "platform/push/PushManager.h"
#include "service/Hub.h"
#include "shell/events/EventManager.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using QZ::Lumox::eFriendsListType;
using QZ::Lumox::FriendsManager;
using QZ::Lumox::PushManager;

namespace {

/// A friend who wasn't reported for this many seconds counts as offline.
constexpr float kTimeoutLength = 20;
/// The seconds between two checks.
constexpr float kTimeoutCheckPeriod = 5;

void RaiseStatus(QZ::Lumox::Id id, eFriendStatus status) {
    EventManager::Raise(FriendStatusChangedEvent{.playerId = id, .status = status});
}

}  // namespace

FriendsListHandler& FriendsListHandler::Instance() {
    static Global<FriendsListHandler> instance(Lifetime::Account);
    return *instance;
}

FriendsListHandler::FriendsListHandler() : service(QZ::Lumox::Hub::Instance().GetManager<FriendsManager>()) {
    if (service) Listen();
    // Comes after Listen, so that the listeners are in place before any answer arrives.
    UpdateFriendList();
    StartTask(CheckOnline(), this);
}

void FriendsListHandler::Listen() {
    service->OnFriendRequestReceivedUpdate.Add(this, &FriendsListHandler::OnFriendRequestReceivedUpdate);
    service->OnFriendRequestAcceptedUpdate.Add(this, &FriendsListHandler::OnFriendRequestAcceptedUpdate);
    service->OnFriendRequestRejectedUpdate.Add(this, &FriendsListHandler::OnFriendRequestRejectedUpdate);
    service->OnFriendRequestCancelledUpdate.Add(this, &FriendsListHandler::OnFriendRequestCancelledUpdate);
    service->OnFriendRemovedUpdate.Add(this, &FriendsListHandler::OnFriendRemovedUpdate);
    service->OnMutualFriendsListUpdate.Add(this, &FriendsListHandler::OnMutualFriendsListUpdate);
    service->OnSentFriendsListUpdate.Add(this, &FriendsListHandler::OnSentFriendsListUpdate);
    service->OnReceivedFriendsListUpdate.Add(this, &FriendsListHandler::OnReceivedFriendsListUpdate);
    service->OnInvited.Add(this, &FriendsListHandler::OnInvited);
    service->OnError.Add(this, &ShowRefusal);
    PushManager::Instance().OnConnected.Add(this, &FriendsListHandler::OnConnected);
    PushManager::Instance().OnDisconnected.Add(this, &FriendsListHandler::OnDisconnected);
}

bool FriendsListHandler::IsOnline(Id id) const {
    // A user who isn't a mutual friend counts as offline.
    const auto found = lists.MutualFriends->find(id);
    return found != lists.MutualFriends->end() && found->second.isOnline;
}

int32_t FriendsListHandler::OnlineFriendsCount() const {
    return static_cast<int32_t>(
        std::ranges::count_if(*lists.MutualFriends, [](const auto& entry) { return entry.second.isOnline; }));
}

void FriendsListHandler::SendFriendRequest(Id id) {
    // For an id that is already in the list, listeners get NotAFriend from the withdrawal and then
    // RequestSent. The withdrawal must be sent first, or it would apply to the new request.
    if (lists.SentFriends->contains(id)) OnCancelRequest(id);
    if (service) service->RequestFriend(id);
    RaiseStatus(id, eFriendStatus::RequestSent);
}

// Leaves the lists alone: the entry goes when the manager reports the cancellation. The three
// methods below also wait for the manager's report.
void FriendsListHandler::OnCancelRequest(Id id) {
    if (service) service->CancelFriendRequest(id);
    RaiseStatus(id, eFriendStatus::NotAFriend);
}

void FriendsListHandler::OnAcceptRequest(Id id) {
    if (service) service->AcceptFriendRequest(id);
    RaiseStatus(id, eFriendStatus::Friend);
}

void FriendsListHandler::OnRejectRequest(Id id) {
    if (service) service->RejectFriendRequest(id);
    RaiseStatus(id, eFriendStatus::NotAFriend);
}

void FriendsListHandler::OnRemoveFriend(Id id) {
    if (service) service->RemoveFriend(id);
    RaiseStatus(id, eFriendStatus::NotAFriend);
}

// The three answers arrive separately, and each replaces one whole list. If a fetch fails, its
// list stays as it was.
void FriendsListHandler::UpdateFriendList() {
    if (!service) return;
    service->GetMutualFriends();
    service->GetSentFriendRequests();
    service->GetReceivedFriendRequests();
}

void FriendsListHandler::OnPlayerStatusUpdate(Id id) {
    const auto found = lists.MutualFriends->find(id);
    if (found == lists.MutualFriends->end()) return;
    FriendInfoData& record = found->second;
    record.lastUpdateTimestamp = static_cast<float>(GetClock().time);
    // Each report renews the timestamp, but the event is raised only when the friend was offline
    // before.
    if (std::exchange(record.isOnline, true)) return;
    EventManager::Raise(FriendOnlineEvent{.playerId = id});
}

// A friend last reported at second 100 is still online at a check at 119, and goes offline at the
// first check from 120 on, so usually by about 125. Going offline raises the same event as coming
// online, so listeners have to ask IsOnline which of the two happened.
Task FriendsListHandler::CheckOnline() {
    while (true) {
        co_await NextFrame();
        std::vector<Id> gone;
        for (auto& [id, record] : *lists.MutualFriends) {
            if (!record.isOnline || GetClock().time - record.lastUpdateTimestamp < kTimeoutLength) continue;
            // Set before the events are raised, so that a listener who calls IsOnline gets the new
            // state. It also keeps later checks from reporting the friend again.
            record.isOnline = false;
            gone.push_back(id);
        }
        // After the loop, since listeners may change the list.
        for (const Id id : gone) EventManager::Raise(FriendOnlineEvent{.playerId = id});
        co_await Seconds(kTimeoutCheckPeriod);
    }
}

void FriendsListHandler::OnFriendRequestReceivedUpdate(const FriendInfoData& record, bool isOwn) {
    // The flag tells who asked: a request by the player belongs in the sent list, one by another
    // user in the received list.
    lists.AddData(record, isOwn ? eFriendsListType::Sent : eFriendsListType::Received);
    RaiseStatus(record.PlayerId, eFriendStatus::RequestReceived);
}

void FriendsListHandler::OnFriendRequestAcceptedUpdate(const FriendInfoData& record, bool isOwn) {
    // A record from the manager has no online state, so the new friend counts as offline until the
    // next status report.
    lists.AddData(record, eFriendsListType::Mutual);
    // Whoever accepts is the one who was asked. If the player accepted, the request was in the
    // received list; if the other user did, it was in the sent list.
    lists.RemoveData(record, isOwn ? eFriendsListType::Received : eFriendsListType::Sent);
    RaiseStatus(record.PlayerId, eFriendStatus::Friend);
}

void FriendsListHandler::OnFriendRequestRejectedUpdate(const FriendInfoData& record, bool isOwn) {
    // A rejection also comes from the user who was asked, so the lists are chosen as for an
    // acceptance.
    lists.RemoveData(record, isOwn ? eFriendsListType::Received : eFriendsListType::Sent);
    RaiseStatus(record.PlayerId, eFriendStatus::NotAFriend);
}

void FriendsListHandler::OnFriendRequestCancelledUpdate(const FriendInfoData& record, bool isOwn) {
    // A cancellation comes from the user who asked, so the choice is the reverse of a rejection.
    lists.RemoveData(record, isOwn ? eFriendsListType::Sent : eFriendsListType::Received);
    RaiseStatus(record.PlayerId, eFriendStatus::NotAFriend);
}

void FriendsListHandler::OnFriendRemovedUpdate(const FriendInfoData& record, bool) {
    // The flag isn't needed, since a removal by either side ends the friendship. The entry goes
    // before the events are raised, so that listeners no longer find the friend and IsOnline
    // returns false.
    lists.RemoveData(record, eFriendsListType::Mutual);
    EventManager::Raise(FriendsChangedEvent{.friendsList = Value::Of(lists)});
    EventManager::Raise(FriendOnlineEvent{.playerId = record.PlayerId});
    RaiseStatus(record.PlayerId, eFriendStatus::NotAFriend);
}

void FriendsListHandler::OnMutualFriendsListUpdate(const std::shared_ptr<FriendMap>& friends) {
    // The fetched records replace the old ones along with their online state, so friends count as
    // offline until they are reported again.
    lists.SetData(friends, eFriendsListType::Mutual);
    EventManager::Raise(FriendsChangedEvent{.friendsList = Value::Of(lists)});
}

void FriendsListHandler::OnSentFriendsListUpdate(const std::shared_ptr<FriendMap>& friends) {
    // Raises no event, unlike the mutual list; the same goes for the received list below.
    lists.SetData(friends, eFriendsListType::Sent);
}

void FriendsListHandler::OnReceivedFriendsListUpdate(const std::shared_ptr<FriendMap>& friends) {
    lists.SetData(friends, eFriendsListType::Received);
}

// The manager reports the request through OnFriendRequestReceivedUpdate first, so it is already in
// the received list, even if the dialog can't be shown now.
void FriendsListHandler::OnInvited(const QZ::Lumox::FriendInvitationData& invitation) {
    ShowInvitation(invitation.inviterName, invitation.inviterID);
    RaiseStatus(invitation.inviterID, eFriendStatus::RequestReceived);
}

void FriendsListHandler::ShowInvitation(const std::string& playerName, Id playerId) {
    const auto* stack = UIStack::Instance();
    // The request stays in the list, and is offered again in the overworld.
    if (!stack || stack->IsLocked) return;
    UIModalModel model;
    model.visualStyle = eModalVisualStyle::ToastDialogue;
    // ShowPendingInvitations can create several of these in a row, so they have to wait for each
    // other.
    model.queued = true;
    model.textTitle = QZ::Localizer::GetString("ID_DUNGEON_FRIEND_INVITATION");
    // The name is text chosen by another user, so it is escaped before it becomes part of the
    // body.
    model.textBody = QZ::Localizer::Format("ID_DUNGEON_WANTS_TO_BE_FRIENDS", SymbolText::Escape(playerName));
    model.action = {this, [this, playerId](eModalButtons button) {
                        // Any button other than Accept rejects the request.
                        OnInvitedResult(button == eModalButtons::Accept, playerId);
                        UIStack::Instance()->BackStack();
                    }};
    model.CreateAndShow();
}

void FriendsListHandler::ShowPendingInvitations() {
    // Works on a copy, since a change to the list during the loop could invalidate its iterator.
    const FriendMap pending = *lists.ReceivedFriends;
    for (const auto& [id, record] : pending) ShowInvitation(record.Name, id);
}

void FriendsListHandler::OnInvitedResult(bool accepts, Id playerId) {
    if (accepts) OnAcceptRequest(playerId);
    else OnRejectRequest(playerId);
}

void FriendsListHandler::OnConnected() {
    // The first connection finds the flag unset and fetches nothing, since the constructor has
    // already done so. After an interruption the fetch makes up for missed notifications, and
    // clearing the flag keeps it to one fetch.
    if (std::exchange(isDisconnected, false)) UpdateFriendList();
}

}  // namespace game
