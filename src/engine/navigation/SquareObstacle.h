#pragma once

#include "engine/navigation/Avoidance.h"
#include "engine/scene/Component.h"

namespace engine {

class Simulator;

/// A rectangle of walls that stops agents while it is enabled. Paths are planned as if it weren't there.
class SquareObstacle : public Component {
    DESCRIBE(SquareObstacle, Component)
public:
    /// In the object's own space, along x and z.
    Vec2 size{1};
    Vec2 center{0};
    float height = 2;

    void OnEnabled() override { OnFrame(); }
    void OnFrame() override;
    void OnDisabled() override;

private:
    Ref<Simulator> simulator;
    std::vector<Obstacle> edges;
    /// The object's place when the edges were made.
    Mat4 matrix{1};
};

}  // namespace engine
