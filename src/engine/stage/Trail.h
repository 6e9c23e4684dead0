#pragma once

#include "engine/stage/Renderer.h"

namespace engine {

/// Leaves a ribbon behind its object.
class Trail : public Renderer {
    DESCRIBE(Trail, Renderer)
public:
    /// How long each part of it stays, in seconds.
    float lifetime = 5;
};

}  // namespace engine
