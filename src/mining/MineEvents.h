#pragma once

#include "core/runtime/Action.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/SceneObject.h"
#include "shell/events/GameEvent.h"

namespace game {

/// The player has returned from another player's mine.
struct OnLeaveOtherMineEvent : GameEvent {
    /// False if something else has ended the visit, such as a battle.
    bool isPlayersWish = false;
};

/// One of the player's miners was placed on a road.
struct OnMinerEnteringEvent : GameEvent {
    int32_t mid = 0;
    int32_t roadNum = 0;
};

/// One of the player's miners was removed from its road.
struct OnMinerLeavingEvent : GameEvent {
    int32_t mid = 0;
};

/// A miner in the scene has stopped to idle.
struct OnMovePauseEvent : GameEvent {
    int32_t MinerId = 0;
    Vec3 Pos;
};

/// The player has scared an idling miner back to work.
struct OnMinerScareEvent : GameEvent {
    int32_t MinerId = 0;
    Vec3 Pos;
};

/// A miner in the scene has finished unloading.
struct OnUnloadEndEvent : GameEvent {
    int32_t MinerId = 0;
};

/// The player has tapped a miner's card on the miner screen.
struct OnMinerSelectEvent : GameEvent {
    /// 0, or the miner that is already selected, clears the selection.
    int32_t minerId = 0;
    Ref<SceneObject> card;
    bool isWork = false;
    /// The position on the road, if the miner is working.
    int32_t minerPos = 0;
};

namespace ChargeEven {

/// Called whenever the computing power of a miner may have changed.
QZ::Action<>& RefreshTotalSuanli();

}  // namespace ChargeEven
}  // namespace game
