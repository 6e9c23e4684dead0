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

struct PlayerPortraitChangedEvent : GameEvent {
    QZ::Lumox::Id PlayerID;
    int CharacterID = 0;
};

}  // namespace game
