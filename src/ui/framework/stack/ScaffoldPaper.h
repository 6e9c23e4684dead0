#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Adds a plain background to a screen that has no art yet and doesn't fill the display. Without it the screen would be
/// unreadable over others, and taps between its buttons would close it.
void AddScaffoldPaper(SceneObject& screen);

}  // namespace game
