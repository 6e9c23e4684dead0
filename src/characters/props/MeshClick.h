#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Makes an object of the world clickable. The code that casts the ray of a tap calls it on the object that was hit.
class MeshClick : public Component {
    DESCRIBE(MeshClick, Component)
public:
    Handlers delegate;

    virtual void OnMeshClick([[maybe_unused]] SceneObject& go) { delegate(); }
};

}  // namespace game
