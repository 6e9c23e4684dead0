#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

/// Lets the colliders on its object and below it report contacts: two colliders of which neither has a body ignore each
/// other. Bodies are moved by code alone; there is no physics simulation.
class Body : public Component {
    DESCRIBE(Body, Component)
public:
    /// A bit of `constraints`; those for Y and Z follow it.
    static constexpr int kFreezeRotationX = 0x10;

    /// Only stored, for code that moves the body and for replication. The engine doesn't apply them.
    Vec3 velocity{0};
    Vec3 angularVelocity{0};
    int constraints = 0;

    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace engine
