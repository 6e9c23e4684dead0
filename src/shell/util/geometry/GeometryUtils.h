#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/maths/Bounds.h"
#include "engine/stage/contacts/Cast.h"

#include <optional>
#include <span>

namespace engine {
class Mesh;
}

/// Bounding boxes, ground heights, and distances on the XZ plane.
namespace game::GameUtils {

/// The box around the points, or around the positions of the objects that still exist.
Bounds CalculateBounds(std::span<const Vec3> points);
Bounds CalculateBounds(std::span<const Ref<SceneObject>> objects);
/// The same, with the centre of an object's capsule collider if it has one.
Bounds CalculateBoundsWithOffset(std::span<const Ref<SceneObject>> objects);
/// The box around the renderers on the object and on the active ones below it. Empty if there are none.
std::optional<Bounds> CalculateRenderBounds(const SceneObject* object);

inline float Square(float x) {
    return x * x;
}
inline Vec3 SubXZ(const Vec3& a, const Vec3& b) {
    return {a.x - b.x, 0, a.z - b.z};
}
inline float DotXZ(const Vec3& a, const Vec3& b) {
    return a.x * b.x + a.z * b.z;
}
inline float GetDistSq(const Vec3& a, const Vec3& b) {
    return glm::dot(b - a, b - a);
}
inline float GetDistSqXZ(const Vec3& a, const Vec3& b) {
    return Square(b.x - a.x) + Square(b.z - a.z);
}
inline float GetDistXZ(const Vec3& a, const Vec3& b) {
    return std::sqrt(GetDistSqXZ(a, b));
}
/// Makes the vector horizontal with length 1. Returns false if that leaves nothing; the vector is zero then.
bool NormalizeXZ(Vec3& vector);
inline Vec3 CalculateForward(const Quat& rotation) {
    return rotation * worldForward;
}
/// False when the triangle lies beyond one side of the rectangle. One that only passes a corner may count as inside.
bool IsTriangleInBoundsXZ(const Vec3& a, const Vec3& b, const Vec3& c, const Vec3& min, const Vec3& max);

/// A place on the ground where a character can stand.
struct GroundHit {
    CastHit hit;
    /// A little above the hit.
    float height;
};
/// The ground up to 5 units above or below the point. If there is none, searches around the height of the nearest path.
std::optional<GroundHit> CalculateGroundHeight(const Vec3& point, uint32_t layers);
/// The height of the ground or an obstacle; the point's own height if there is neither.
float CalculateGroundHeight(const Vec3& point);
/// Returns the nearest walkable point. Set by the folder that has the pathfinding.
Delegate<std::optional<Vec3>(Vec3)>& GetNearestPath();

// Both functions discard everything but the vertices and triangles.

/// Merges the vertices that are equal when rounded to one decimal.
void WeldMeshVertices(Mesh& mesh);
/// Adds the other mesh to the first, and merges its vertices with those of the first that are nearer than weldDistance.
/// Returns the first mesh; if one is null, the other.
Mesh* CombineMeshes(Mesh* mesh, const Mat4& matrix, Mesh* other, const Mat4& otherMatrix, float weldDistance);

}  // namespace game::GameUtils
