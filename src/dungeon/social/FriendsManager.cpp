/*
 * Sends the player's requests about friends and turns answers and push messages into
 * notifications. Each request passes the API a handler from ListHandler, ChangeHandler or
 * RequestHandler, which calls the matching listeners when the answer arrives. Actions of other
 * users come in through Async and reach the same change listeners, so these handle both sources in
 * one place and tell them apart by the flag.
 */
#include "dungeon/social/FriendsManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "dungeon/social/SocialManager.h"
#include "engine/base/Describe.h"
#include "service/Hub.h"

#include <stdexcept>

namespace QZ::Lumox {

DESCRIBE_MEMBERS(FriendsManager)

void FriendsAPI::RequestFriend(std::optional<int64_t> inviteeId, const std::optional<std::string>& inviteeName,
                               const TextHandler& callback) {
    // If both are given, the id wins and the name is ignored.
    if (inviteeId) PostUid("/friends/request", "inviteeUid", *inviteeId, callback);
    else if (inviteeName) PostForText("/friends/request", {{"inviteeName", *inviteeName}}, callback);
    else throw std::invalid_argument("Must pass either inviteeUid or inviteeName");
}

void FriendsAPI::AcceptFriendRequest(int64_t inviterId, const TextHandler& callback) {
    PostUid("/friends/accept", "inviterUid", inviterId, callback);
}

void FriendsAPI::RejectFriendRequest(int64_t inviterId, const TextHandler& callback) {
    PostUid("/friends/reject", "inviterUid", inviterId, callback);
}

void FriendsAPI::CancelFriendRequest(int64_t inviteeId, const TextHandler& callback) {
    PostUid("/friends/cancel", "inviteeUid", inviteeId, callback);
}

void FriendsAPI::RemoveFriend(int64_t friendId, const TextHandler& callback) {
    PostUid("/friends/remove", "friendUid", friendId, callback);
}

// The field names the other user's part in the request: "inviterUid" when the player answers one,
// "inviteeUid" when the player made it. It has to fit the path.
void FriendsAPI::PostUid(std::string_view path, const std::string& field, int64_t uid, const TextHandler& callback) {
    PostForText(path, {{field, uid}}, callback);
}

void FriendsManager::GetMutualFriends() {
    api.MutualFriends(ListHandler(&FriendsManager::OnMutualFriendsListUpdate));
}

void FriendsManager::GetSentFriendRequests() {
    api.SentFriendRequests(ListHandler(&FriendsManager::OnSentFriendsListUpdate));
}

void FriendsManager::GetReceivedFriendRequests() {
    api.ReceivedFriendRequests(ListHandler(&FriendsManager::OnReceivedFriendsListUpdate));
}

void FriendsManager::RequestFriend(Id inviteeID) {
    api.RequestFriend(inviteeID.Value(), std::nullopt, RequestHandler());
}

void FriendsManager::RequestFriend(const std::string& inviteeName) {
    api.RequestFriend(std::nullopt, inviteeName, RequestHandler());
}

void FriendsManager::AcceptFriendRequest(Id inviterId) {
    api.AcceptFriendRequest(inviterId.Value(), ChangeHandler(&FriendsManager::OnFriendRequestAcceptedUpdate));
}

void FriendsManager::RejectFriendRequest(Id inviterId) {
    api.RejectFriendRequest(inviterId.Value(), ChangeHandler(&FriendsManager::OnFriendRequestRejectedUpdate));
}

void FriendsManager::CancelFriendRequest(Id inviteeId) {
    api.CancelFriendRequest(inviteeId.Value(), ChangeHandler(&FriendsManager::OnFriendRequestCancelledUpdate));
}

void FriendsManager::RemoveFriend(Id friendId) {
    api.RemoveFriend(friendId.Value(), ChangeHandler(&FriendsManager::OnFriendRemovedUpdate));
}

// Takes a pointer to the member, so that one handler serves all three lists. The listeners are
// looked up when the answer arrives, which includes those added after the request was sent.
FriendsAPI::TextHandler FriendsManager::ListHandler(ListListeners FriendsManager::* listeners) {
    return [this, listeners](const std::string& error, const Value& result) {
        // The listeners aren't called after an error, so they keep the list they have instead of
        // getting an empty one.
        if (!error.empty()) return Debug::Log("A list of friends wasn't fetched: {0}", error);
        // Each answer gets a new map, because listeners share it and may keep it. All listeners of
        // one answer get the same map.
        auto friends = std::make_shared<FriendMap>();
        for (const Value& entry : Dot::Array("friends", result)) {
            // Skips entries that aren't tables. If two entries have the same id, the later one
            // replaces the earlier.
            if (!entry.As<Table>()) continue;
            const FriendInfoData record(entry);
            friends->insert_or_assign(record.PlayerId, record);
        }
        (this->*listeners)(friends);
    };
}

// This one and the next also report a refusal, since the player would otherwise wait for nothing.
FriendsAPI::TextHandler FriendsManager::ChangeHandler(ChangeListeners FriendsManager::* listeners) {
    return [this, listeners](const std::string& error, const Value& result) {
        if (!error.empty()) {
            Debug::Log("A change of the friends failed: {0}", error);
            return OnError(error);
        }
        (this->*listeners)(FriendInfoData(result), true);
    };
}

FriendsAPI::TextHandler FriendsManager::RequestHandler() {
    return [this](const std::string& error, const Value& result) {
        if (!error.empty()) {
            Debug::Log("A friend request failed: {0}", error);
            return OnError(error);
        }
        // Comes before OnRequestSuccess, so that listeners to the success already find the request
        // in the sent list.
        OnFriendRequestReceivedUpdate(FriendInfoData(result), true);
        OnRequestSuccess();
    };
}

// Handles what other users did, so the flag is false throughout. Messages with other names are
// ignored.
void FriendsManager::Async(const std::string& message, const Value& payload) {
    const FriendInfoData record(payload);
    if (message == "receivedFriendRequest") {
        // Stored before the listeners are called, so that the portrait is there when they show the
        // user.
        StorePortrait(Dot::Long("uid", payload, -1), payload);
        // Checked before both notifications, so that a request is either reported through the two
        // of them or not at all. The portrait is kept in both cases.
        if (!OnInvited) return;
        OnFriendRequestReceivedUpdate(record, false);
        OnInvited(FriendInvitationData(payload));
    } else if (message == "acceptedFriendRequest") {
        StorePortrait(record.PlayerId.Value(), payload);
        OnFriendRequestAcceptedUpdate(record, false);
    } else if (message == "rejectedFriendRequest") {
        OnFriendRequestRejectedUpdate(record, false);
    } else if (message == "cancelledFriendRequest") {
        OnFriendRequestCancelledUpdate(record, false);
    } else if (message == "removedFriend") {
        OnFriendRemovedUpdate(record, false);
    }
}

// Does nothing if there is no SocialManager or the payload has no portrait under "p", so callers
// needn't check either.
void FriendsManager::StorePortrait(int64_t uid, const Value& payload) {
    auto* portraits = Hub::Instance().GetManager<SocialManager>();
    const Value& portrait = Dot::Find("p", payload);
    if (portraits && portrait) portraits->SetPortrait(uid, portrait.ToText(), PortraitPriority::High);
}

}  // namespace QZ::Lumox
