#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"

#include <memory>
#include <string>

namespace game {

/// The kinds of friend lists, as the server numbers them.
ENUM(eFriendType, My = 1, Blacklist, Recently, Team)
ENUM(eLikeState, None = 0, Like, Unlike)
/// Where an application comes from: any screen, a recommendation, or the player's blacklist.
ENUM(eFriendAddWay, Normal = 0, Commend, FromBlack)

/// Another player in one of the friend lists. Read keeps each field whose key is absent.
struct BaseFriendData {
    int64_t Uid = 0;
    eFriendType Type{};
    std::string Name;
    int32_t Level = 0;
    /// The portrait id.
    int32_t Head = 0;
    int32_t Fight = 0;
    std::string AlliName;
    /// The server time at which the player left; 0 while online.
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
    // State of the friend screen.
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
    /// The applicant's greeting.
    std::string VerifyInfo;

    void Read(const Value& entry);
};

/// The order of the friend screen: waiting gifts, then online players, then the most recently seen, then by name.
struct FriendComparer {
    static int Compare(const FriendData& x, const FriendData& y);
    bool operator()(const FriendPtr& x, const FriendPtr& y) const { return Compare(*x, *y) < 0; }
};

}  // namespace game
