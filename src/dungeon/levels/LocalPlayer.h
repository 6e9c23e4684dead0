#pragma once

#include "core/Names.h"

namespace engine {
class SceneObject;
}

namespace game {

/// Makes a level's new player character the one that the player sees, hears and steers.
void PresentLocalPlayer(SceneObject& player);

}  // namespace game
