#pragma once

#include "engine/base/maths/Maths.h"

#include <optional>

namespace engine {

class Value;

/// An upright box; the extents are half its size.
struct Bounds {
    Vec3 centre;
    Vec3 extents;

    static Bounds FromMinMax(const Vec3& min, const Vec3& max) { return {(min + max) * 0.5f, (max - min) * 0.5f}; }

    /// From data: a list of the lowest and the highest corner.
    static std::optional<Bounds> FromValue(const Value& value);

    Vec3 Min() const { return centre - extents; }
    Vec3 Max() const { return centre + extents; }
    Vec3 Size() const { return extents * 2.0f; }

    /// Grows as far as needed.
    void Encapsulate(const Vec3& point) { *this = FromMinMax(glm::min(Min(), point), glm::max(Max(), point)); }
    void Encapsulate(const Bounds& other) {
        *this = FromMinMax(glm::min(Min(), other.Min()), glm::max(Max(), other.Max()));
    }

    /// The box around this one after the matrix has transformed it.
    Bounds Transform(const Mat4& matrix) const;

    /// What lies on the surface is inside, and boxes that touch intersect.
    bool Contains(const Vec3& point) const { return ClosestPoint(point) == point; }
    bool Intersects(const Bounds& other) const {
        return glm::all(glm::lessThanEqual(Min(), other.Max())) && glm::all(glm::lessThanEqual(other.Min(), Max()));
    }

    /// The point itself when it lies inside.
    Vec3 ClosestPoint(const Vec3& point) const { return glm::clamp(point, Min(), Max()); }

    friend bool operator==(const Bounds&, const Bounds&) = default;
};

}  // namespace engine
