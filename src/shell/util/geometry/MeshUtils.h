#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"
#include "engine/base/maths/Ray.h"

#include <functional>
#include <optional>
#include <span>
#include <vector>

namespace engine {
class Mesh;
}

/// Edits the vertices and triangles of a mesh, and finds them with a ray. Both are given by index; an index out of
/// range throws. Nothing uses it yet.
///
/// Every edit leaves the mesh with one submesh, normals that point up, and no texture coordinates.
namespace game::MeshUtils {

/// No vertex, or no triangle.
inline constexpr int IndexInvalid = -1;

using Indices = std::span<const int>;

struct Triangle {
    Vec3 a, b, c;
};

// Vertices

/// Also removes the triangles that use one of them.
void RemoveVerts(Indices verts, Mesh& mesh);
void MoveVerts(Indices verts, const Vec3& offset, Mesh& mesh);
/// Moves the vertices along the axis to this distance from the origin, measured on the axis.
void SnapVertsOnAxis(Indices verts, const Vec3& axis, float length, Mesh& mesh);
/// Merges the vertices into the first one and returns its index; IndexInvalid if there are fewer than two.
int FuseVerts(Indices verts, Mesh& mesh);
/// Merges each vertex with the later ones that are nearer than the square root of distSqr.
void FuseCloseVerts(Indices verts, Mesh& mesh, float distSqr);
/// Removes the vertices that no triangle uses, and orders the others by their first use.
void RemoveUnusedVerts(Mesh& mesh);
void DuplicateVerts(Indices verts, Mesh& mesh);

// Triangles

void AddUnitTriangle(Mesh& mesh);
/// Each three vertices make one triangle.
void AddTriangles(Indices verts, Mesh& mesh);
/// The copies get new vertices, which they share as the originals do.
void DuplicateTriangles(Indices triangles, Mesh& mesh);
/// Flips the triangles, so that they are visible from the other side.
void ChangeTrianglesWinding(Indices triangles, Mesh& mesh);
void RemoveTriangles(Indices triangles, Mesh& mesh);
void MoveTriangles(Indices triangles, const Vec3& offset, Mesh& mesh);

int CalculateNumTriangles(const Mesh& mesh);
int CalculateNumUnusedVerts(const Mesh& mesh);
/// Empty if the mesh has fewer triangles.
std::optional<Triangle> GetTriangle(int triangle, const Mesh& mesh);
void ForEachTriangle(const Mesh& mesh, const std::function<void(const Triangle&)>& action);
Vec3 CalculateTriangleCenter(const Triangle& triangle);

// Rays

/// The vertex nearest to the ray's line, also behind its start.
int CalculateSelectedVert(const Ray& ray, const Mesh& mesh);
/// The first triangle that the ray meets.
int CalculateSelectedTriangle(const Ray& ray, const Mesh& mesh);
/// The distance at which the ray hits the triangle, from either side.
std::optional<float> RayTriangleIntersect(const Ray& ray, const Triangle& triangle);
/// The point must be in the triangle's plane. Points on an edge are inside.
bool IsPointInsideTriangle(const Vec3& point, const Triangle& triangle);
/// True if both points lie on the same side of the line through a and b, or on it. All four must be in one plane.
bool SameSide(const Vec3& p1, const Vec3& p2, const Vec3& a, const Vec3& b);

}  // namespace game::MeshUtils
