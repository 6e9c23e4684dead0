#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Value.h"
#include "service/Id.h"
#include "shell/events/GameEvent.h"

namespace game {

/// A friend has come or gone, or is none any more.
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

// What the main screen and the mines show a red point for. Those who raise these stand above them.

/// The list of letters has changed.
struct MailUpdateEvent : GameEvent {};
/// The server has news about letters, or all of them are read.
struct OnMailReceive : GameEvent {};
/// Somebody asks the player to be his friend.
struct FriendApplyEvent : GameEvent {};
/// Somebody has written to the player alone.
struct FriendMessageEvent : GameEvent {
    int64_t FromUid = 0;
};
/// Somebody wants to join the player's alliance, or with 0 one such wish was dealt with.
struct OnAllianceApplyEvent : GameEvent {
    int ApplyCount = 0;
};
/// Somebody has taken the player's place in the arena.
struct ArenaRankChangeEvent : GameEvent {};

struct PlayerPortraitChangedEvent : GameEvent {
    QZ::Lumox::Id PlayerID;
    int CharacterID = 0;
};

}  // namespace game
