#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

/// Makes the colliders on its object and below it meet others: without a body on either side, two colliders don't
/// notice each other. Code moves bodies; nothing pushes or pulls them.
class Body : public Component {
    DESCRIBE(Body, Component)
public:
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace engine
