#pragma once

#include "core/Names.h"

namespace engine {
class SceneObject;
}

namespace game {

/// Connects a level's new player character to the camera, the audio listener and the controls.
void PresentLocalPlayer(SceneObject& player);

}  // namespace game
