#pragma once

#include "core/runtime/Action.h"
#include "dungeon/services/CodeAPI.h"
#include "dungeon/social/FriendsData.h"
#include "service/Manager.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace QZ::Lumox {

class FriendsAPI : public CodeAPI {
public:
    using CodeAPI::CodeAPI;

    void MutualFriends(const TextHandler& callback) { GetForText("/friends", {{"status", "mutual"}}, callback); }
    void SentFriendRequests(const TextHandler& callback) { GetForText("/friends", {{"status", "sent"}}, callback); }
    void ReceivedFriendRequests(const TextHandler& callback) {
        GetForText("/friends", {{"status", "received"}}, callback);
    }

    /// The invitee is given by id or by name. Throws std::invalid_argument if both are missing.
    void RequestFriend(std::optional<int64_t> inviteeId, const std::optional<std::string>& inviteeName,
                       const TextHandler& callback);
    void AcceptFriendRequest(int64_t inviterId, const TextHandler& callback);
    void RejectFriendRequest(int64_t inviterId, const TextHandler& callback);
    void CancelFriendRequest(int64_t inviteeId, const TextHandler& callback);
    void RemoveFriend(int64_t friendId, const TextHandler& callback);

private:
    void PostUid(std::string_view path, const std::string& field, int64_t uid, const TextHandler& callback);
};

/// Sends requests about friends, and reports their results and the actions of other users to its listeners. It doesn't
/// store the lists: the FriendsListHandler does. The hub only creates it if the configuration lists it.
///
/// In the notifications with a flag, true answers a request of the local player; false is news from the other user.
class FriendsManager : public Manager {
    MANAGER(FriendsManager, Manager)
public:
    using ChangeListeners = Action<FriendInfoData, bool>;
    using ListListeners = Action<std::shared_ptr<FriendMap>>;

    ChangeListeners OnFriendRequestReceivedUpdate;
    ChangeListeners OnFriendRequestAcceptedUpdate;
    ChangeListeners OnFriendRequestRejectedUpdate;
    ChangeListeners OnFriendRequestCancelledUpdate;
    ChangeListeners OnFriendRemovedUpdate;
    ListListeners OnMutualFriendsListUpdate;
    ListListeners OnSentFriendsListUpdate;
    ListListeners OnReceivedFriendsListUpdate;
    /// The player couldn't ask for a friend, answer a request, or change the list. Gets the error.
    Action<std::string> OnError;
    Action<> OnRequestSuccess;
    /// Requests of others are only announced while somebody listens to this.
    Action<FriendInvitationData> OnInvited;

    void GetMutualFriends();
    void GetSentFriendRequests();
    void GetReceivedFriendRequests();
    void RequestFriend(Id inviteeID);
    void RequestFriend(const std::string& inviteeName);
    void AcceptFriendRequest(Id inviterId);
    void RejectFriendRequest(Id inviterId);
    void CancelFriendRequest(Id inviteeId);
    void RemoveFriend(Id friendId);

    void Async(const std::string& message, const Value& payload) override;

private:
    FriendsAPI::TextHandler ListHandler(ListListeners FriendsManager::* listeners);
    FriendsAPI::TextHandler ChangeHandler(ChangeListeners FriendsManager::* listeners);
    FriendsAPI::TextHandler RequestHandler();
    static void StorePortrait(int64_t uid, const Value& payload);

    FriendsAPI api;
};

}  // namespace QZ::Lumox
