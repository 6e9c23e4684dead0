#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

/// Makes the colliders on its object and below it meet others: without a body on either side, two colliders don't
/// notice each other. Code moves bodies; nothing pushes or pulls them.
class Body : public Component {
    DESCRIBE(Body, Component)
public:
    /// A bit of `constraints`; those for Y and Z follow it.
    static constexpr int kFreezeRotationX = 0x10;

    /// Kept for whoever moves the body, and sent by a view that observes it. The engine doesn't apply them.
    Vec3 velocity{0};
    Vec3 angularVelocity{0};
    int constraints = 0;

    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace engine
