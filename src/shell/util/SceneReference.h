#pragma once

#include "core/Names.h"
#include "engine/base/Class.h"
#include "engine/scene/SceneObject.h"

#include <string>

namespace game {

/// Points at an object by its path in the scene, as "Hall/Lamp", and so finds the one that takes its place when the
/// level is loaded again.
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
