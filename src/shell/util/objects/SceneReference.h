#pragma once

#include "core/Names.h"
#include "engine/base/Class.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace game {

/// Refers to an object by its path in the scene, such as "Hall/Lamp". After a reload of the level it finds the new
/// object.
struct SceneReference {
    DESCRIBE_RECORD(SceneReference)

    std::string scenePath;

    /// Null when there is none.
    SceneObject* Get();
    void Set(SceneObject* value);

private:
    Ref<SceneObject> found;
};

}  // namespace game
