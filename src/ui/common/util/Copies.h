#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/SceneObject.h"

#include <string>
#include <vector>

// For screens that create their entries by copying a hidden object.

namespace game {

/// Creates an active copy of the object.
SceneObject& AddCopy(const SceneObject& original, SceneObject& parent, std::string name);
SceneObject& AddCopyAt(const SceneObject& original, SceneObject& parent, std::string name, const Vec2& position);

/// Hides and destroys the objects, and empties the list.
void DestroyAll(std::vector<Ref<SceneObject>>& objects);

}  // namespace game
