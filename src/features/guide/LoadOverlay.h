#pragma once

#include "core/Names.h"

#include <string>

namespace engine {
class SceneObject;
}

namespace game {

/// Puts a hidden copy of "UI/" + name on the screen stack's object, where it stays through all scenes. For screens that
/// are no views, and that the lower folders' own UI can't hold. Throws before there is a UI.
SceneObject& LoadOverlay(const std::string& name);

}  // namespace game
