/*
 * Tests points against a triangle from above in whole millimetres, and looks up which edge leads
 * to a neighbour.
 */
#include "engine/navigation/NavTriangle.h"

#include <algorithm>

namespace engine {

/// Limited so that products of two fit into 64 bits.
static int64_t ToMillimetres(float units) {
    return std::llround(std::clamp(units, -1e6f, 1e6f) * 1000.0);
}

bool NavTriangle::Contains(const Vec3& point) const {
    // NaN would pass through the clamp and has no defined rounding.
    if (!std::isfinite(point.x) || !std::isfinite(point.z)) return false;
    const int64_t x = ToMillimetres(point.x);
    const int64_t z = ToMillimetres(point.z);
    bool isLeftOfAnEdge = false;
    bool isRightOfAnEdge = false;
    for (int edge = 0; edge < 3; ++edge) {
        const Vec3& a = vertices[edge];
        const Vec3& b = vertices[(edge + 1) % 3];
        // Coordinates stay within 1e9, differences within 2e9, products within 4e18 and the result
        // within 8e18, below the 64-bit limit of about 9.2e18.
        const int64_t side =
            (ToMillimetres(a.x) - x) * (ToMillimetres(b.z) - z) - (ToMillimetres(b.x) - x) * (ToMillimetres(a.z) - z);
        isLeftOfAnEdge |= side > 0;
        isRightOfAnEdge |= side < 0;
    }
    // Works for either winding; a side of 0 lies on the edge's line and rules nothing out.
    return !(isLeftOfAnEdge && isRightOfAnEdge);
}

int NavTriangle::FindEdgeTo(const NavTriangle& other) const {
    const auto found = std::ranges::find(connections, &other, &Connection::neighbour);
    return found == connections.end() ? -1 : found->edge;
}

}  // namespace engine
