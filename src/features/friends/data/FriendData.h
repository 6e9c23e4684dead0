#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"

#include <memory>
#include <string>

namespace game {

/// The types of friend lists. The numbers are those that the server uses.
ENUM(eFriendType, My = 1, Blacklist, Recently, Team)
ENUM(eLikeState, None = 0, Like, Unlike)
/// The origin of an application: any screen, a recommendation, or the player's blacklist.
ENUM(eFriendAddWay, Normal = 0, Commend, FromBlack)

/// Another player in one of the friend lists. If a key is missing in the entry, Read keeps the member's value.
struct BaseFriendData {
    int64_t Uid = 0;
    eFriendType Type{};
    std::string Name;
    int32_t Level = 0;
    /// The id of the portrait.
    int32_t Head = 0;
    int32_t Fight = 0;
    std::string AlliName;
    /// The server time when the player went offline; 0 if the player is online.
    double OfflineTime = 0;
    bool IsFriend = false;

    bool IsOnline() const { return OfflineTime == 0; }
    void Read(const Value& entry);
};

struct FriendData : BaseFriendData {
    bool IsHaveSendVigor = false;
    bool IsCanReceiveVigor = false;
    eLikeState LikeState = eLikeState::None;
    int32_t LikeNum = 0;
    // Used by the friends screen.
    bool IsSelect = false;
    bool IsUnread = false;
    bool BorderChange = false;

    void Read(const Value& entry);
};
using FriendPtr = std::shared_ptr<FriendData>;

struct RecommendFriendData : BaseFriendData {
    std::string Desc;

    void Read(const Value& entry);
};

struct ApplyFriendData : BaseFriendData {
    /// The text that the applicant has written.
    std::string VerifyInfo;

    void Read(const Value& entry);
};

/// Sorts players for the friends screen: those with a gift come first, then online players, then the others by the time
/// when they went offline. Equal players are sorted by name.
struct FriendComparer {
    static int Compare(const FriendData& x, const FriendData& y);
    bool operator()(const FriendPtr& x, const FriendPtr& y) const { return Compare(*x, *y) < 0; }
};

}  // namespace game
