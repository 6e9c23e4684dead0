#pragma once

#include "engine/base/maths/Maths.h"

namespace engine {

/// An upright rectangle; (x, y) is its corner with the lowest coordinates.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    static Rect FromCentre(const Vec2& centre, const Vec2& size) {
        return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y};
    }

    Vec2 Min() const { return {x, y}; }
    Vec2 Max() const { return {x + width, y + height}; }
    Vec2 Size() const { return {width, height}; }
    Vec2 Centre() const { return {x + width / 2, y + height / 2}; }

    /// The lower edges belong to it, the upper ones don't: a point lies in one of two neighbours.
    bool Contains(const Vec2& point) const {
        return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
    }
    /// True if they share more than an edge.
    bool Overlaps(const Rect& other) const {
        return other.x < x + width && other.x + other.width > x && other.y < y + height && other.y + other.height > y;
    }

    friend bool operator==(const Rect&, const Rect&) = default;
};

}  // namespace engine
