#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Puts something behind a screen that has no art yet and doesn't fill the display. Else nobody could read it over
/// other screens, and taps between its buttons would count as taps beside it.
void AddScaffoldPaper(SceneObject& screen);

}  // namespace game
