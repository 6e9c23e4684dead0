#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Value.h"
#include "service/Id.h"

#include <map>
#include <memory>
#include <string>

namespace QZ::Lumox {

/// A user in one of the friend lists.
struct FriendInfoData {
    FriendInfoData() = default;
    explicit FriendInfoData(const Value& data);

    Id PlayerId;
    std::string Name;

    // These aren't in the server's lists, but set by the FriendsListHandler.

    /// When the user was last reported online, in seconds of the engine's time.
    float lastUpdateTimestamp = 0;
    bool isOnline = false;
};

/// A friend request to the player.
struct FriendInvitationData {
    explicit FriendInvitationData(const Value& data);

    Id inviterID;
    std::string inviterName;
};

using FriendMap = std::map<Id, FriendInfoData>;

ENUM(eFriendsListType, Mutual = 0, Sent, Received)

/// The friends, and the friend requests without an answer. Copies share the lists.
struct FriendsListData {
    std::shared_ptr<FriendMap> MutualFriends = std::make_shared<FriendMap>();
    std::shared_ptr<FriendMap> SentFriends = std::make_shared<FriendMap>();
    std::shared_ptr<FriendMap> ReceivedFriends = std::make_shared<FriendMap>();

    /// The list is shared with the caller from now on.
    void SetData(std::shared_ptr<FriendMap> friends, eFriendsListType type);
    void AddData(const FriendInfoData& record, eFriendsListType type);
    void RemoveData(const FriendInfoData& record, eFriendsListType type);
    void Clear();

private:
    /// Null for an invalid type.
    std::shared_ptr<FriendMap>* Find(eFriendsListType type);
};

}  // namespace QZ::Lumox
