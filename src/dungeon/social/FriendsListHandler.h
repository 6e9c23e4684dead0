#pragma once

#include "dungeon/social/FriendsManager.h"
#include "engine/base/Global.h"
#include "engine/frame/Task.h"
#include "shell/events/SocialEvents.h"

#include <cstdint>
#include <string>

namespace game {

/// Stores the player's friends and open friend requests, and asks the player about requests of others. Created by the
/// first call and destroyed with the session. Without a FriendsManager the lists stay empty.
class FriendsListHandler : public Tracked {
public:
    using Id = QZ::Lumox::Id;
    using FriendInfoData = QZ::Lumox::FriendInfoData;
    using FriendMap = QZ::Lumox::FriendMap;

    static FriendsListHandler& Instance();
    static void Initialize() { Instance(); }

    static FriendMap& MutualFriends() { return *Instance().lists.MutualFriends; }
    static FriendMap& SentRequests() { return *Instance().lists.SentFriends; }
    static FriendMap& ReceivedRequests() { return *Instance().lists.ReceivedFriends; }

    bool IsFriend(Id id) const { return lists.MutualFriends->contains(id); }
    bool IsOnline(Id id) const;
    int32_t OnlineFriendsCount() const;

    // These announce the new status at once, before the server has answered.

    /// Withdraws an open request to the same user first.
    void SendFriendRequest(Id id);
    void OnCancelRequest(Id id);
    void OnAcceptRequest(Id id);
    void OnRejectRequest(Id id);
    void OnRemoveFriend(Id id);

    /// Fetches all three lists.
    void UpdateFriendList();
    /// Called when the user was reported online.
    void OnPlayerStatusUpdate(Id id);

    /// Asks the player whether to accept a friend request, unless the screens are locked.
    void ShowInvitation(const std::string& playerName, Id playerId);
    void ShowPendingInvitations();
    void OnInvitedResult(bool accepts, Id playerId);

private:
    friend class engine::Global<FriendsListHandler>;
    FriendsListHandler();

    void Listen();
    Task CheckOnline();

    void OnFriendRequestReceivedUpdate(const FriendInfoData& record, bool isOwn);
    void OnFriendRequestAcceptedUpdate(const FriendInfoData& record, bool isOwn);
    void OnFriendRequestRejectedUpdate(const FriendInfoData& record, bool isOwn);
    void OnFriendRequestCancelledUpdate(const FriendInfoData& record, bool isOwn);
    void OnFriendRemovedUpdate(const FriendInfoData& record, bool isOwn);
    void OnMutualFriendsListUpdate(const std::shared_ptr<FriendMap>& friends);
    void OnSentFriendsListUpdate(const std::shared_ptr<FriendMap>& friends);
    void OnReceivedFriendsListUpdate(const std::shared_ptr<FriendMap>& friends);
    void OnInvited(const QZ::Lumox::FriendInvitationData& invitation);
    void OnConnected();
    void OnDisconnected() { isDisconnected = true; }

    Ref<QZ::Lumox::FriendsManager> service;
    QZ::Lumox::FriendsListData lists;
    /// True while the push channel is disconnected, so that changes by others are missed.
    bool isDisconnected = false;
};

}  // namespace game
