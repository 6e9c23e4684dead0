#pragma once

#include "core/Names.h"
#include "shell/events/GameEvent.h"

#include <string>

namespace game {

// Raised by DungeonServerRequest after the reply has been merged into the player's data.

struct OnCompleteMainLineNode : GameEvent {
    std::string nodeId;
};

struct OnGetStarReward : GameEvent {
    /// The number of stars that the opened box required.
    int32_t starNum = 0;
};

struct OnMoveToChallengeNode : GameEvent {
    std::string startId;
    std::string endId;
};

struct OnCompleteChallengeNode : GameEvent {
    std::string nodeId;
};

struct OnEnterNextLevel : GameEvent {};

// Raised by the chapter list and by its campaign screen.

struct OnChapterRewardRefreshEvent : GameEvent {};

struct ChapterUINeedClosedEvent : GameEvent {};

}  // namespace game
