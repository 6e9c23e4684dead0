#pragma once

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/PlayerController.h"

namespace game {

/// Makes any object count as the local player, without building a character for it.
inline PlayerController& MakeLocalPlayer(SceneObject& object) {
    object.Add<CharacterComponent>();
    object.Add<CharacterTargetingComponent>();
    return object.Add<PlayerController>();
}

}  // namespace game
