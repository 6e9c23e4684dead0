#pragma once

#include "playerdata/typed/INodeData.h"

#include <map>
#include <set>

namespace game {

/// The limits and gift values that the server sets.
struct FriendConfig : INodeData {
    int32_t MaxFriendNum = 99;
    int32_t MaxBlacklistNum = 20;
    int32_t MaxRecentlyNum = 20;
    int32_t MaxTeamNum = 20;
    int32_t MaxVigorSendNum = 10;
    int32_t MaxVigorReceiveNum = 10;
    int32_t GetVigorValue = 5;
    int32_t SendVigorValue = 5;
    /// Minutes before the player may apply again to somebody who refused.
    int32_t RejectTimeInterval = 15;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { *this = {}; }
};

/// The player's own counters and marks.
struct FriendInfo : INodeData {
    int32_t HaveVigorSendNum = 0;
    int32_t HaveVigorReceiveNum = 0;
    /// Applications that wait for an answer.
    int32_t ApplyCount = 0;
    int32_t MyFriendNum = 0;
    int32_t BlacklistNum = 0;
    /// The offline messages have been requested in this session.
    bool IsHaveReqHistory = false;
    /// The other party of the newest private message.
    int64_t NewestSendId = 0;
    std::set<int64_t> UnreadMessageUIds;
    /// The server time of each player's last rejection, by uid.
    std::map<int64_t, int64_t> RejectTargets;
    /// The players who have blacklisted the local player.
    std::set<int64_t> BeBlacklists;

    /// The time of the newest private message that this device knows for the account.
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
