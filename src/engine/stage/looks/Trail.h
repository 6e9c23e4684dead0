#pragma once

#include "engine/base/maths/Colour.h"
#include "engine/stage/looks/Renderer.h"

namespace engine {

/// Leaves a ribbon behind its object.
class Trail : public Renderer {
    DESCRIBE(Trail, Renderer)
public:
    /// How long each part of it stays, in seconds.
    float lifetime = 5;
    /// Width and colour at the object. The ribbon gets thinner and fades towards its end.
    float width = 0.2f;
    Colour colour = Colour::white;

    struct Point {
        Vec3 place;
        float age = 0;
    };
    /// Where the object has been, the oldest place first.
    const std::vector<Point>& GetPoints() const { return points; }

    void OnLateFrame() override;
    void OnDisabled() override;

private:
    std::vector<Point> points;
};

}  // namespace engine
