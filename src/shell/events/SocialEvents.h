#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Value.h"
#include "service/Id.h"
#include "shell/events/GameEvent.h"

namespace game {

/// A friend has logged in or out, or was removed.
struct FriendOnlineEvent : GameEvent {
    QZ::Lumox::Id playerId;
};

ENUM(eFriendStatus, Unknown = 0, NotAFriend, RequestReceived, RequestSent, Friend)

struct FriendStatusChangedEvent : GameEvent {
    QZ::Lumox::Id playerId;
    eFriendStatus status = eFriendStatus::Unknown;
};

struct FriendsChangedEvent : GameEvent {
    Value friendsList;
};

struct PartyChangedEvent : GameEvent {
    QZ::Lumox::Id leader;
    List members;
    List invited;
};

/// Another player's mine was loaded and is now shown.
struct OnGotoOtherMineEvent : GameEvent {
    int64_t PlayerId = 0;
};

/// The player has touched another player of the scene, or, with 0, something else.
struct PlayerSelectedEvent : GameEvent {
    int64_t PlayerId = 0;
};

// Events for which the main screen and the mine show a red point. They are declared here because higher folders raise
// them.

/// The mail list has changed.
struct MailUpdateEvent : GameEvent {};
/// The server has reported new mail, or all mail was read.
struct OnMailReceive : GameEvent {};
/// Another player has sent a friend request.
struct FriendApplyEvent : GameEvent {};
/// A private message has arrived.
struct FriendMessageEvent : GameEvent {
    int64_t FromUid = 0;
};
/// A player has applied to the player's alliance; with 0, an application was answered.
struct OnAllianceApplyEvent : GameEvent {
    int ApplyCount = 0;
};
/// Another player has taken the player's rank in the arena.
struct ArenaRankChangeEvent : GameEvent {};

struct PlayerPortraitChangedEvent : GameEvent {
    QZ::Lumox::Id PlayerID;
    int CharacterID = 0;
};

}  // namespace game
