/*
 * Edits work on copies of the vertices and corner indices in an EditedMesh and reach the mesh in
 * Save, so an index that throws before then leaves the mesh as it was. Triangle t has its corners
 * at t * 3 to t * 3 + 2. Removing or merging vertices shifts the later ones, so the corners are
 * renumbered along with them, and indices that a caller kept may then mean other vertices. The
 * queries read the mesh directly; picking a triangle goes from ForEachTriangle through
 * RayTriangleIntersect to the test for a point inside.
 */
#include "shell/util/geometry/MeshUtils.h"

#include "engine/stage/looks/Mesh.h"

#include <algorithm>
#include <map>
#include <set>

namespace game::MeshUtils {

namespace {

/// A mesh while it is edited.
struct EditedMesh {
    explicit EditedMesh(Mesh& mesh) : mesh(mesh), verts(mesh.vertices), triangleIndecis(mesh.GetTriangles()) {}

    /// `places` has the new index of each vertex. Triangles with an IndexInvalid are removed.
    void Renumber(const std::vector<int>& places) {
        // With vertex 1 of six removed, places is 0, -1, 1, 2, 3, 4: triangle 1 2 3 is dropped and
        // 2 3 4 becomes 1 2 3.
        std::vector<int> kept;
        for (size_t i = 0; i + 3 <= triangleIndecis.size(); i += 3) {
            const int corners[] = {places.at(triangleIndecis[i]), places.at(triangleIndecis[i + 1]),
                                   places.at(triangleIndecis[i + 2])};
            if (std::ranges::count(corners, IndexInvalid) > 0) continue;
            kept.insert(kept.end(), std::begin(corners), std::end(corners));
        }
        triangleIndecis = std::move(kept);
    }

    // Call it last: it moves both lists out, so a further edit needs a new EditedMesh. The normals
    // and uvs take their count from verts and must be filled before verts is moved.
    void Save() {
        mesh.Clear();
        mesh.normals.assign(verts.size(), worldUp);
        mesh.uvs.assign(verts.size(), Vec2(0));
        mesh.vertices = std::move(verts);
        mesh.SetTriangles(std::move(triangleIndecis));
    }

    Mesh& mesh;
    std::vector<Vec3> verts;
    std::vector<int> triangleIndecis;
};

/// The vertices of the triangles, each once.
std::set<int> GetVerts(Indices triangles, const std::vector<int>& corners) {
    std::set<int> verts;
    for (const int triangle : triangles) {
        for (int i = 0; i < 3; ++i) verts.insert(corners.at(triangle * 3 + i));
    }
    return verts;
}

}  // namespace

void RemoveVerts(Indices verts, Mesh& mesh) {
    EditedMesh edited(mesh);
    const std::set<int> removed(verts.begin(), verts.end());
    std::vector<Vec3> kept;
    std::vector<int> places;
    for (const Vec3& vert : edited.verts) {
        // One place is added per vertex, so the size of places is the index of the current one.
        const bool isRemoved = removed.contains(int(places.size()));
        places.push_back(isRemoved ? IndexInvalid : int(kept.size()));
        if (!isRemoved) kept.push_back(vert);
    }
    edited.verts = std::move(kept);
    edited.Renumber(places);
    edited.Save();
}

void MoveVerts(Indices verts, const Vec3& offset, Mesh& mesh) {
    EditedMesh edited(mesh);
    // A vertex that is listed twice moves twice.
    for (const int vert : verts) edited.verts.at(vert) += offset;
    edited.Save();
}

void SnapVertsOnAxis(Indices verts, const Vec3& axis, float length, Mesh& mesh) {
    EditedMesh edited(mesh);
    const Vec3 direction = Normalize(axis);
    for (const int index : verts) {
        Vec3& vert = edited.verts.at(index);
        // Only the part along the axis changes. With axis (-5, 0, 0) and length 2, a vertex at x =
        // 5 measures -5, so it moves by 7 along -x and ends at x = -2.
        vert += direction * (length - glm::dot(vert, direction));
    }
    edited.Save();
}

int FuseVerts(Indices verts, Mesh& mesh) {
    if (verts.size() < 2) return IndexInvalid;
    // The lowest index stays valid when the others are removed, because only vertices behind it
    // shift.
    const int target = std::ranges::min(verts);
    EditedMesh edited(mesh);
    // The corners must move to the target before the others are removed, as RemoveVerts would drop
    // their triangles. Triangles stay even if corners now coincide: fusing 1, 3 and 4 turns 2 3 4
    // into 2 1 1.
    for (int& corner : edited.triangleIndecis) {
        if (std::ranges::find(verts, corner) != verts.end()) corner = target;
    }
    edited.Save();
    std::vector<int> others(verts.begin(), verts.end());
    std::erase(others, target);
    RemoveVerts(others, mesh);
    return target;
}

void FuseCloseVerts(Indices verts, Mesh& mesh, float distSqr) {
    EditedMesh edited(mesh);
    const std::set<int> listed(verts.begin(), verts.end());
    std::vector<Vec3> kept;
    std::vector<int> places(edited.verts.size(), IndexInvalid);
    for (int i = 0; i < int(places.size()); ++i) {
        // Already merged into an earlier vertex. It doesn't gather others itself, so merging
        // doesn't run along a chain: at x = 1, 2, 3 with distSqr 1.5, the first takes the second
        // and the third remains.
        if (places[i] != IndexInvalid) continue;
        places[i] = int(kept.size());
        kept.push_back(edited.verts[i]);
        // Vertices that aren't listed keep a place of their own, so no place is left invalid and
        // Renumber drops no triangle for it.
        if (!listed.contains(i)) continue;
        for (auto later = listed.upper_bound(i); later != listed.end(); ++later) {
            const Vec3 way = edited.verts.at(*later) - edited.verts[i];
            // Squares are compared, which saves the root. A distance equal to the limit doesn't
            // merge, and the merged vertex takes the position of the earlier one.
            if (places[*later] == IndexInvalid && glm::dot(way, way) < distSqr) places[*later] = places[i];
        }
    }
    edited.verts = std::move(kept);
    edited.Renumber(places);
    edited.Save();
}

void RemoveUnusedVerts(Mesh& mesh) {
    EditedMesh edited(mesh);
    std::vector<Vec3> kept;
    std::map<int, int> places;
    for (int& corner : edited.triangleIndecis) {
        // The first use of a vertex gives it the next free place, and later uses find that place
        // again. Corners 1 2 3 2 3 4 become 0 1 2 1 2 3.
        const auto [place, isNew] = places.try_emplace(corner, int(kept.size()));
        if (isNew) kept.push_back(edited.verts.at(corner));
        corner = place->second;
    }
    edited.verts = std::move(kept);
    edited.Save();
}

void DuplicateVerts(Indices verts, Mesh& mesh) {
    EditedMesh edited(mesh);
    for (const int vert : verts) edited.verts.push_back(Vec3(edited.verts.at(vert)));
    edited.Save();
}

void AddUnitTriangle(Mesh& mesh) {
    EditedMesh edited(mesh);
    // Taken before the insertion, so it is the index of the first new vertex.
    const int first = int(edited.verts.size());
    edited.verts.insert(edited.verts.end(), {{0, 0, 0}, {-1, 0, 0}, {0, 0, 1}});
    edited.triangleIndecis.insert(edited.triangleIndecis.end(), {first, first + 1, first + 2});
    edited.Save();
}

void AddTriangles(Indices verts, Mesh& mesh) {
    EditedMesh edited(mesh);
    edited.triangleIndecis.insert(edited.triangleIndecis.end(), verts.begin(), verts.end());
    edited.Save();
}

void DuplicateTriangles(Indices triangles, Mesh& mesh) {
    EditedMesh edited(mesh);
    std::map<int, int> copies;
    // GetVerts also checks the triangle indices, which the second loop relies on when it reads
    // corners without a check.
    for (const int vert : GetVerts(triangles, edited.triangleIndecis)) {
        copies[vert] = int(edited.verts.size());
        edited.verts.push_back(Vec3(edited.verts.at(vert)));
    }
    for (const int triangle : triangles) {
        for (int i = 0; i < 3; ++i) {
            // New corners go to the end, so the originals keep their positions while they are
            // read. With four vertices, triangles 0 1 2 and 3 2 1 give 4 5 6 and 7 6 5.
            edited.triangleIndecis.push_back(copies.at(edited.triangleIndecis[triangle * 3 + i]));
        }
    }
    edited.Save();
}

void ChangeTrianglesWinding(Indices triangles, Mesh& mesh) {
    EditedMesh edited(mesh);
    for (const int triangle : triangles) {
        // Swapping two corners reverses the order of all three: 4 5 6 becomes 6 5 4. A triangle
        // that is listed twice ends as it was.
        std::swap(edited.triangleIndecis.at(triangle * 3), edited.triangleIndecis.at(triangle * 3 + 2));
    }
    edited.Save();
}

void RemoveTriangles(Indices triangles, Mesh& mesh) {
    EditedMesh edited(mesh);
    std::vector<int> kept;
    for (int i = 0; i < int(edited.triangleIndecis.size()); ++i) {
        // Corner i belongs to triangle i / 3. Later triangles move down, and the vertices stay
        // even if nothing uses them now; RemoveUnusedVerts clears those.
        if (std::ranges::find(triangles, i / 3) == triangles.end()) kept.push_back(edited.triangleIndecis[i]);
    }
    edited.triangleIndecis = std::move(kept);
    edited.Save();
}

void MoveTriangles(Indices triangles, const Vec3& offset, Mesh& mesh) {
    // The set holds a vertex once even if several of the triangles share it; otherwise MoveVerts
    // would move it repeatedly.
    const std::set<int> verts = GetVerts(triangles, mesh.GetTriangles());
    MoveVerts(std::vector(verts.begin(), verts.end()), offset, mesh);
}

int CalculateNumTriangles(const Mesh& mesh) {
    return int(mesh.GetTriangles().size() / 3);
}

int CalculateNumUnusedVerts(const Mesh& mesh) {
    const std::vector<int> corners = mesh.GetTriangles();
    // The set counts each used vertex once, however many triangles share it.
    return int(mesh.vertices.size() - std::set(corners.begin(), corners.end()).size());
}

// Takes the corners as an argument so that a loop over the triangles gets them from the mesh just
// once.
static Triangle MakeTriangle(int triangle, const std::vector<int>& corners, const Mesh& mesh) {
    const auto vert = [&](int i) { return mesh.vertices.at(corners.at(triangle * 3 + i)); };
    return {vert(0), vert(1), vert(2)};
}

std::optional<Triangle> GetTriangle(int triangle, const Mesh& mesh) {
    // A negative index passes this test and throws in MakeTriangle.
    if (triangle >= CalculateNumTriangles(mesh)) return {};
    return MakeTriangle(triangle, mesh.GetTriangles(), mesh);
}

void ForEachTriangle(const Mesh& mesh, const std::function<void(const Triangle&)>& action) {
    const std::vector<int> corners = mesh.GetTriangles();
    for (int i = 0; i < int(corners.size() / 3); ++i) action(MakeTriangle(i, corners, mesh));
}

Vec3 CalculateTriangleCenter(const Triangle& triangle) {
    return (triangle.a + triangle.b + triangle.c) / 3.0f;
}

int CalculateSelectedVert(const Ray& ray, const Mesh& mesh) {
    const auto getDistance = [&](const Vec3& vert) {
        const Vec3 way = vert - ray.origin;
        // Takes away the part of the way that runs along the ray, which leaves the distance to its
        // line. This needs a direction of length 1.
        return glm::length(way - ray.direction * glm::dot(ray.direction, way));
    };
    const auto nearest = std::ranges::min_element(mesh.vertices, {}, getDistance);
    return nearest == mesh.vertices.end() ? IndexInvalid : int(nearest - mesh.vertices.begin());
}

int CalculateSelectedTriangle(const Ray& ray, const Mesh& mesh) {
    int selected = IndexInvalid;
    int index = 0;
    std::optional<float> nearest;
    ForEachTriangle(mesh, [&](const Triangle& triangle) {
        const auto distance = RayTriangleIntersect(ray, triangle);
        // Of triangles at the same distance the first stays selected.
        if (distance && (!nearest || *distance < *nearest)) {
            nearest = distance;
            selected = index;
        }
        // Misses count too, or the index would no longer match the triangle.
        ++index;
    });
    return selected;
}

std::optional<float> RayTriangleIntersect(const Ray& ray, const Triangle& triangle) {
    const Vec3 normal = Normalize(glm::cross(triangle.b - triangle.a, triangle.c - triangle.a));
    const float approach = glm::dot(ray.direction, normal);
    // The ray runs along the plane, and the division below would have no usable result.
    if (Approximately(approach, 0)) return {};
    // Both dot products change sign with the normal, so the winding doesn't matter. From (1, 1, 0)
    // along z to a wall at z = 9 it is -9 / -1 = 9.
    const float distance = glm::dot(triangle.a - ray.origin, normal) / approach;
    const bool isHit = distance > 0 && IsPointInsideTriangle(ray.GetPoint(distance), triangle);
    return isHit ? std::optional(distance) : std::nullopt;
}

bool SameSide(const Vec3& p1, const Vec3& p2, const Vec3& a, const Vec3& b) {
    // The cross products point the same way if the points are on the same side. For a point on the
    // line one of them is zero, which counts as the same side.
    return glm::dot(glm::cross(b - a, p1 - a), glm::cross(b - a, p2 - a)) >= 0;
}

bool IsPointInsideTriangle(const Vec3& point, const Triangle& triangle) {
    const auto& [a, b, c] = triangle;
    // For each edge, the point must be on the side where the opposite corner is.
    return SameSide(point, a, b, c) && SameSide(point, b, a, c) && SameSide(point, c, a, b);
}

}  // namespace game::MeshUtils
