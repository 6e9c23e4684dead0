/*
 * Finds closest points and crossings on the x-z plane; heights play no part in the tests, and the
 * results take theirs from the segment a-b.
 */
#include "engine/navigation/GroundPlane.h"

namespace engine::GroundPlane {

Vec3 ClosestOnSegment(const Vec3& point, const Vec3& a, const Vec3& b) {
    const float lengthSq = DistanceSq(a, b);
    // Seen from above both ends coincide, and the division below would be by zero.
    if (lengthSq == 0) return a;
    return Lerp(a, b, ((point.x - a.x) * (b.x - a.x) + (point.z - a.z) * (b.z - a.z)) / lengthSq);
}

std::optional<Vec3> FindCrossing(const Vec3& a, const Vec3& b, const Vec3& c, const Vec3& d) {
    const Vec3 first = b - a;
    const Vec3 second = d - c;
    const float denominator = second.z * first.x - second.x * first.z;
    if (denominator == 0) return {};
    // For (0, 0)-(4, 0) and (1, -1)-(1, 1), in x and z, the denominator is 8. The crossing lies 2
    // / 8 = 0.25 along the first and 4 / 8 = 0.5 along the second, at (1, 0).
    const float alongFirst = (second.x * (a.z - c.z) - second.z * (a.x - c.x)) / denominator;
    const float alongSecond = (first.x * (a.z - c.z) - first.z * (a.x - c.x)) / denominator;
    const bool crosses = alongFirst >= 0 && alongFirst <= 1 && alongSecond >= 0 && alongSecond <= 1;
    return crosses ? std::optional(a + first * alongFirst) : std::nullopt;
}

}  // namespace engine::GroundPlane
