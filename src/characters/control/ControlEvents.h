#pragma once

#include "shell/events/GameEvent.h"

namespace game {

/// The local player has tapped the ground or a character.
struct OnImmediatelyInteractEvent : GameEvent {
    Ref<SceneObject> player;
    /// Set only if another player was tapped.
    Ref<SceneObject> interactable;
};

/// The player's boost has begun or was extended. Some characters dance during a boost.
struct ActivateBuffEvent : GameEvent {
    /// The start and end of the boost, in seconds of server time.
    int32_t StartTS = 0;
    int32_t EndTS = 0;
};

}  // namespace game
