#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace game {

/// Saves the screen for scripts/gallery, in the folder that the variable GALLERY names; does nothing without it. The
/// picture also goes on a sheet of a dozen, and the view's classes and hidden members into the folder's lists.
void AddToGallery(const std::string& name, const SceneObject& view);

}  // namespace game
