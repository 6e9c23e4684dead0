#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <string>
#include <vector>

namespace game {

/// What may look wrong in a picture, one line each: texts that are cut off, shrunk, wrapped inside a word, printed over
/// each other or beyond their button or card. Some of it is meant to be so, which is why the tour doesn't fail on it.
std::vector<std::string> FindDoubtfulLooks(const SceneObject& view);

}  // namespace game
