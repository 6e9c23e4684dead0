#pragma once

#include "playerdata/typed/INodeData.h"

#include <map>
#include <set>

namespace game {

/// Limits and gift values, which the server sets.
struct FriendConfig : INodeData {
    int32_t MaxFriendNum = 99;
    int32_t MaxBlacklistNum = 20;
    int32_t MaxRecentlyNum = 20;
    int32_t MaxTeamNum = 20;
    int32_t MaxVigorSendNum = 10;
    int32_t MaxVigorReceiveNum = 10;
    int32_t GetVigorValue = 5;
    int32_t SendVigorValue = 5;
    /// The time in minutes before the player can apply again to somebody who has rejected an application.
    int32_t RejectTimeInterval = 15;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { *this = {}; }
};

/// The player's counters and unread messages.
struct FriendInfo : INodeData {
    int32_t HaveVigorSendNum = 0;
    int32_t HaveVigorReceiveNum = 0;
    /// The number of unanswered applications.
    int32_t ApplyCount = 0;
    int32_t MyFriendNum = 0;
    int32_t BlacklistNum = 0;
    /// True if the offline messages have been requested in this session.
    bool IsHaveReqHistory = false;
    /// The other player in the newest private message.
    int64_t NewestSendId = 0;
    std::set<int64_t> UnreadMessageUIds;
    /// The server time of the last rejection, by the other player's uid.
    std::map<int64_t, int64_t> RejectTargets;
    /// The players who have blacklisted the local player.
    std::set<int64_t> BeBlacklists;

    /// The server time of the newest private message that was received on this device, for the current account.
    static int64_t LastMessageTs();
    static void SetLastMessageTs(int64_t ts);

    bool IsHaveNewMessage() const { return !UnreadMessageUIds.empty(); }
    void AddUnreadMessageId(int64_t uid) { UnreadMessageUIds.insert(uid); }
    void RemoveUnreadMessageId(int64_t uid) { UnreadMessageUIds.erase(uid); }
    bool GetIsUnreadMessageId(int64_t uid) const { return UnreadMessageUIds.contains(uid); }

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { *this = {}; }
};

}  // namespace game
