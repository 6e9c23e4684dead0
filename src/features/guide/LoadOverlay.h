#pragma once

#include "core/Names.h"

#include <string>

namespace engine {
class SceneObject;
}

namespace game {

/// Adds a hidden copy of "UI/" + name to the screen stack's object, so that it is kept when the scene changes. For
/// overlays that aren't views, and that the lower folders don't create themselves. Throws if there is no UI yet.
SceneObject& LoadOverlay(const std::string& name);

}  // namespace game
