/*
 * Reads a box from a list of two corners and finds the upright box around a transformed one.
 */
#include "engine/base/maths/Bounds.h"

#include "engine/base/Describe.h"

namespace engine {

std::optional<Bounds> Bounds::FromValue(const Value& value) {
    std::vector<Vec3> corners;
    if (!TypeOf<std::vector<Vec3>>().set(&corners, value) || corners.size() != 2) return std::nullopt;
    return FromMinMax(corners[0], corners[1]);
}

Bounds Bounds::Transform(const Mat4& matrix) const {
    const glm::mat3 turn(matrix);
    // With absolute values the contributions of the three axes add up instead of cancelling, which
    // gives the farthest reach along each axis.
    const glm::mat3 lengths(glm::abs(turn[0]), glm::abs(turn[1]), glm::abs(turn[2]));
    return {Vec3(matrix * Vec4(centre, 1)), lengths * extents};
}

}  // namespace engine
