#pragma once

#include "engine/base/maths/Maths.h"

namespace engine {

/// A straight line that begins at a point.
struct Ray {
    Vec3 origin{0};
    /// Has length 1.
    Vec3 direction = worldForward;

    Vec3 GetPoint(float distance) const { return origin + direction * distance; }
};

}  // namespace engine
