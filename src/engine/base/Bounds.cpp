/*
 * Reads bounds from a value that holds exactly two vectors, the minimum first; anything else gives
 * nullopt.
 */
#include "engine/base/Bounds.h"

#include "engine/base/Describe.h"

namespace engine {

std::optional<Bounds> Bounds::FromValue(const Value& value) {
    std::vector<Vec3> corners;
    if (!TypeOf<std::vector<Vec3>>().set(&corners, value) || corners.size() != 2) return std::nullopt;
    return FromMinMax(corners[0], corners[1]);
}

}  // namespace engine
