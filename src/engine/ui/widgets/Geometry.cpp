/*
 * Empties and extends the three lists together, so that they stay equally long.
 */
#include "engine/ui/widgets/Geometry.h"

namespace engine {

void Geometry::Clear() {
    vertices.clear();
    uvs.clear();
    colours.clear();
}

void Geometry::AddQuad(const Rect& place, const Rect& uv, const Colour& colour) {
    const Vec2 low = place.Min(), high = place.Max();
    // Texture coordinates follow in the same corner order, or the picture would appear turned or
    // mirrored.
    vertices.insert(vertices.end(), {{low, 0}, {low.x, high.y, 0}, {high, 0}, {high.x, low.y, 0}});
    const Vec2 uvLow = uv.Min(), uvHigh = uv.Max();
    uvs.insert(uvs.end(), {uvLow, {uvLow.x, uvHigh.y}, uvHigh, {uvHigh.x, uvLow.y}});
    colours.insert(colours.end(), 4, colour);
}

}  // namespace engine
