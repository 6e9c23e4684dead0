#pragma once

#include "shell/events/SocialEvents.h"

namespace game {

// FriendApplyEvent and FriendMessageEvent are declared in SocialEvents.h, because lower folders use them, too.

/// Raised when the player has blacklisted another player in OtherPlayerInfoController.
struct FriendAddToBlacklistEvent : GameEvent {
    int64_t TargetUid = 0;
};
/// Raised when the player has removed a friend in OtherPlayerInfoController.
struct FriendDelectEvent : GameEvent {};
struct FriendAgreeEvent : GameEvent {};
struct FriendRejectEvent : GameEvent {};

/// The other player has rejected the local player's challenge.
struct PkRejectEvent : GameEvent {};
/// The challenger has withdrawn the challenge.
struct PKCancelEvent : GameEvent {
    std::string InviteId;
};

}  // namespace game
