#pragma once

#include "engine/scene/SceneObject.h"

#include <string_view>

namespace engine {

/// The stand-in for every effect, as a new template tree: a flash and sparks for half a second, in a colour that
/// follows from the name. Sparks rise for as long as it is shown if the name mentions "loop", "halo" or "marker"; with
/// "_UI_" in the name it is sized for a screen. Also the template "StandIns/Effects/<name>".
SceneObject& MakeBurst(std::string_view name);

}  // namespace engine
