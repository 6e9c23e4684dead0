#pragma once

#include "engine/base/maths/Maths.h"

#include <optional>

/// Geometry as seen from above: heights don't count.
namespace engine::GroundPlane {

inline Vec3 Flatten(const Vec3& vector) {
    return {vector.x, 0, vector.z};
}

inline float DistanceSq(const Vec3& a, const Vec3& b) {
    const float x = b.x - a.x;
    const float z = b.z - a.z;
    return x * x + z * z;
}

/// The direction turned a quarter to the right.
inline Vec3 RightOf(const Vec3& direction) {
    return {direction.z, 0, -direction.x};
}

/// Positive if the way from a over b to c turns counter-clockwise.
inline float Turn(const Vec3& a, const Vec3& b, const Vec3& c) {
    return (b.x - a.x) * (c.z - a.z) - (c.x - a.x) * (b.z - a.z);
}

/// The point of the segment a-b closest to the given one, at the segment's height.
Vec3 ClosestOnSegment(const Vec3& point, const Vec3& a, const Vec3& b);

/// Where the segment a-b crosses or touches c-d, at the height of a-b. Parallel segments never cross.
std::optional<Vec3> FindCrossing(const Vec3& a, const Vec3& b, const Vec3& c, const Vec3& d);

}  // namespace engine::GroundPlane
