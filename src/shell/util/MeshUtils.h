#pragma once

#include "core/Names.h"
#include "engine/base/Maths.h"
#include "engine/base/Ray.h"

#include <functional>
#include <optional>
#include <span>
#include <vector>

namespace engine {
class Mesh;
}

/// Edits the vertices and triangles of a mesh, and finds them with a ray. Both are known by their numbers, and a number
/// that isn't there throws.
///
/// Every edit makes the mesh one part, with normals that point up and no places in a texture.
namespace game::MeshUtils {

/// No vertex, or no triangle.
inline constexpr int IndexInvalid = -1;

using Indices = std::span<const int>;

struct Triangle {
    Vec3 a, b, c;
};

// Vertices

/// Triangles that have one of them go, too.
void RemoveVerts(Indices verts, Mesh& mesh);
void MoveVerts(Indices verts, const Vec3& offset, Mesh& mesh);
/// Moves them along the axis until they are so far along it, seen from the origin.
void SnapVertsOnAxis(Indices verts, const Vec3& axis, float length, Mesh& mesh);
/// Makes them one vertex, the first of them, and gives its number. IndexInvalid when there aren't two.
int FuseVerts(Indices verts, Mesh& mesh);
/// Fuses each of them with the later ones that are nearer than the root of the distance.
void FuseCloseVerts(Indices verts, Mesh& mesh, float distSqr);
/// Those that no triangle has. The others are then in the order in which the triangles need them.
void RemoveUnusedVerts(Mesh& mesh);
void DuplicateVerts(Indices verts, Mesh& mesh);

// Triangles

void AddUnitTriangle(Mesh& mesh);
/// Three vertices make one.
void AddTriangles(Indices verts, Mesh& mesh);
/// The copies have vertices of their own, and share them as the triangles do.
void DuplicateTriangles(Indices triangles, Mesh& mesh);
/// Lets them be seen from the other side.
void ChangeTrianglesWinding(Indices triangles, Mesh& mesh);
void RemoveTriangles(Indices triangles, Mesh& mesh);
void MoveTriangles(Indices triangles, const Vec3& offset, Mesh& mesh);

int CalculateNumTriangles(const Mesh& mesh);
int CalculateNumUnusedVerts(const Mesh& mesh);
/// Nothing when the mesh has fewer.
std::optional<Triangle> GetTriangle(int triangle, const Mesh& mesh);
void ForEachTriangle(const Mesh& mesh, const std::function<void(const Triangle&)>& action);
Vec3 CalculateTriangleCenter(const Triangle& triangle);

// Rays

/// The vertex nearest to the ray's line, also behind its start.
int CalculateSelectedVert(const Ray& ray, const Mesh& mesh);
/// The first triangle that the ray meets.
int CalculateSelectedTriangle(const Ray& ray, const Mesh& mesh);
/// How far away the ray meets the triangle, from either side.
std::optional<float> RayTriangleIntersect(const Ray& ray, const Triangle& triangle);
/// For a point of the triangle's plane. Its edges are inside.
bool IsPointInsideTriangle(const Vec3& point, const Triangle& triangle);

}  // namespace game::MeshUtils
