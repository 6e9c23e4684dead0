#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Maths.h"
#include "engine/scene/SceneObject.h"
#include "shell/events/GameEvent.h"

namespace game {

/// The mine of another player has been loaded and is shown from now on.
struct OnGotoOtherMineEvent : GameEvent {
    int64_t PlayerId = 0;
};

/// The player is back from a visit.
struct OnLeaveOtherMineEvent : GameEvent {};

/// One of the player's miners has been put on a road.
struct OnMinerEnteringEvent : GameEvent {
    int32_t mid = 0;
    int32_t roadNum = 0;
};

/// One of the player's miners has been taken off its road.
struct OnMinerLeavingEvent : GameEvent {
    int32_t mid = 0;
};

/// A miner of the scene has stopped to slack.
struct OnMovePauseEvent : GameEvent {
    int32_t MinerId = 0;
    Vec3 Pos;
};

/// The player has scared a slacking miner back to work.
struct OnMinerScareEvent : GameEvent {
    int32_t MinerId = 0;
    Vec3 Pos;
};

/// A miner of the scene has emptied its load.
struct OnUnloadEndEvent : GameEvent {
    int32_t MinerId = 0;
};

/// A miner's card has been touched on the miner screen.
struct OnMinerSelectEvent : GameEvent {
    /// The one that is selected already, or 0, clears the selection.
    int32_t minerId = 0;
    Ref<SceneObject> card;
    bool isWork = false;
    /// The position on the road, for a miner at work.
    int32_t minerPos = 0;
};

/// Raised by the screens behind the main menu's bottom buttons when they open; resets these buttons.
struct JQMainMenuInitEvent : GameEvent {};

namespace ChargeEven {

/// Invoked whenever the computing power of a miner may have changed.
QZ::Action<>& RefreshTotalSuanli();

}  // namespace ChargeEven
}  // namespace game
