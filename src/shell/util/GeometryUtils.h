#pragma once

#include "core/Names.h"
#include "engine/base/Bounds.h"
#include "engine/base/Delegate.h"
#include "engine/stage/Cast.h"

#include <optional>
#include <span>

namespace engine {
class Mesh;
}

/// Boxes, the ground, and distances that don't count heights.
namespace game::GameUtils {

/// Around the points, or the places of the objects that there are.
Bounds CalculateBounds(std::span<const Vec3> points);
Bounds CalculateBounds(std::span<const Ref<SceneObject>> objects);
/// An object with a capsule counts where the middle of that is.
Bounds CalculateBoundsWithOffset(std::span<const Ref<SceneObject>> objects);
/// Around what the object and the active ones below it show. Nothing when that is nothing.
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
/// Makes it a level direction of length 1. False when there is none; then it is zero.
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
/// What is up to 5 units above or below the point, or else the same where the next path runs.
std::optional<GroundHit> CalculateGroundHeight(const Vec3& point, uint32_t layers);
/// On the ground and on obstacles. The point's own height where there are none.
float CalculateGroundHeight(const Vec3& point);
/// Returns the walkable point nearest to a place. Set by the folder that has the path finding.
Delegate<std::optional<Vec3>(Vec3)>& GetNearestPath();

// These keep nothing of a mesh but its vertices and triangles.

/// Makes one vertex of those that are the same to one decimal.
void WeldMeshVertices(Mesh& mesh);
/// Adds the other mesh, and makes one vertex of each of its vertices and one that is nearer than the distance. Gives
/// the first mesh, or the only one that there is.
Mesh* CombineMeshes(Mesh* mesh, const Mat4& matrix, Mesh* other, const Mat4& otherMatrix, float weldDistance);

}  // namespace game::GameUtils
