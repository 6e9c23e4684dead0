#pragma once

#include "shell/events/SocialEvents.h"

namespace game {

// FriendApplyEvent and FriendMessageEvent are declared in SocialEvents.h, since lower folders hear them.

/// The player has blacklisted somebody from that player's card.
struct FriendAddToBlacklistEvent : GameEvent {
    int64_t TargetUid = 0;
};
/// The player has deleted a friend from that friend's card.
struct FriendDelectEvent : GameEvent {};
struct FriendAgreeEvent : GameEvent {};
struct FriendRejectEvent : GameEvent {};

/// The local player's challenge was rejected.
struct PkRejectEvent : GameEvent {};
/// The challenger has withdrawn a challenge.
struct PKCancelEvent : GameEvent {};

}  // namespace game
