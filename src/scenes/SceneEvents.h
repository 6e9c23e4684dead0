#pragma once

#include "shell/events/GameEvent.h"

#include <string>

namespace game {

/// The player has finished talking to an NPC.
struct InteractOverEvent : GameEvent {};

/// The campaign's automatic walk was switched.
struct AutoPathEvent : GameEvent {
    bool state = false;
};

/// Something has entered a trigger box of the level.
struct OnLocatorTriggerEnterEvent : GameEvent {
    std::string locator;
    Ref<SceneObject> trigger;
};

/// A reward flies from this object of the world to the HUD.
struct FlyingEvent : GameEvent {
    std::string itemName;
    Ref<SceneObject> startItem;
};

}  // namespace game
