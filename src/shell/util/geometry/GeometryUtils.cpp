/*
 * Computes boxes around points, objects and renderers, finds the ground below or above a place,
 * and joins the vertices of meshes. The boxes of objects are reduced to boxes of points. A ground
 * search casts downwards and, if it fails, tries again at the height that the shared path delegate
 * gives. The mesh functions first work out new vertices and a table from old numbers to new ones,
 * then renumber the triangles and replace the mesh's contents.
 */
#include "shell/util/geometry/GeometryUtils.h"

#include "engine/base/Global.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"

#include <algorithm>
#include <array>
#include <map>

namespace game::GameUtils {

static Global<Delegate<std::optional<Vec3>(Vec3)>> nearestPath;

Delegate<std::optional<Vec3>(Vec3)>& GetNearestPath() {
    return *nearestPath;
}

Bounds CalculateBounds(std::span<const Vec3> points) {
    if (points.empty()) return {Vec3(0), Vec3(0)};
    // Starts at the first point, because a box that started at the origin would always include the
    // origin.
    Bounds bounds{points[0], Vec3(0)};
    for (const Vec3& point : points) bounds.Encapsulate(point);
    return bounds;
}

// Shared by both versions for objects; getPlace decides which point stands for an object. Null
// references are skipped, and if none are left the result is the empty box at the origin.
template <class GetPlace>
static Bounds CalculateBounds(std::span<const Ref<SceneObject>> objects, const GetPlace& getPlace) {
    std::vector<Vec3> places;
    for (const auto& object : objects) {
        if (object) places.push_back(getPlace(*object));
    }
    return CalculateBounds(places);
}

Bounds CalculateBounds(std::span<const Ref<SceneObject>> objects) {
    return CalculateBounds(objects, [](const SceneObject& object) { return object.GetPosition(); });
}

Bounds CalculateBoundsWithOffset(std::span<const Ref<SceneObject>> objects) {
    return CalculateBounds(objects, [](const SceneObject& object) {
        const auto* capsule = object.Get<CapsuleCollider>();
        // The centre is in the object's own space, so its scale counts: a centre 1 above an object
        // that is scaled by 2 lies 2 above its position.
        return capsule ? object.ToWorld(capsule->centre) : object.GetPosition();
    });
}

std::optional<Bounds> CalculateRenderBounds(const SceneObject* object) {
    if (!object) return {};
    auto renderers = object->GetAllBelow<Renderer>();
    // The object's own renderer counts even while the object is inactive.
    if (auto* own = object->Get<Renderer>()) renderers.push_back(own);
    if (renderers.empty()) return {};
    Bounds bounds = renderers[0]->GetBounds();
    // A renderer may be in the list twice, which doesn't change the box.
    for (const Renderer* renderer : renderers) bounds.Encapsulate(renderer->GetBounds());
    return bounds;
}

bool NormalizeXZ(Vec3& vector) {
    vector = Normalize(Vec3(vector.x, 0, vector.z));
    return vector != Vec3(0);
}

// Compares the triangle's own rectangle with the given one and ignores heights; touching counts.
// For a rectangle from 0 to 10, the corners (12, 9), (9, 12) and (12, 12) in x and z count as
// inside, since both lowest values are 9, although the triangle passes the corner (10, 10)
// outside.
bool IsTriangleInBoundsXZ(const Vec3& a, const Vec3& b, const Vec3& c, const Vec3& min, const Vec3& max) {
    const Vec3 lowest = glm::min(a, glm::min(b, c));
    const Vec3 highest = glm::max(a, glm::max(b, c));
    return highest.x >= min.x && lowest.x <= max.x && highest.z >= min.z && lowest.z <= max.z;
}

static std::optional<GroundHit> FindGround(const Vec3& point, uint32_t layers) {
    // Starts 5 above the point and goes 10 down, so a point at height 4 is searched from 9 to -1.
    // The radius lets ground slightly beside the point count as well.
    const Cast fall{.ray = {point + 5.0f * worldUp, -worldUp}, .distance = 10, .layers = layers, .radius = 0.35f};
    const auto hit = fall.FindFirst();
    return hit ? std::optional(GroundHit{*hit, hit->point.y + 0.1f}) : std::nullopt;
}

std::optional<GroundHit> CalculateGroundHeight(const Vec3& point, uint32_t layers) {
    if (auto ground = FindGround(point, layers)) return ground;
    const auto path = GetNearestPath()(point);
    // Only the height comes from the path; x and z stay those of the point. For {1, 30, 1} and a
    // path at {4, 1, 4} the second search is around {1, 1, 1}.
    return path ? FindGround({point.x, path->y, point.z}, layers) : std::nullopt;
}

float CalculateGroundHeight(const Vec3& point) {
    const auto ground = CalculateGroundHeight(point, GetLayerMask({"Ground", "Obstacle"}));
    return ground ? ground->height : point.y;
}

// Clearing drops data such as texture coordinates, which would no longer match the number of
// vertices. The new contents are passed by value, so they don't depend on the mesh that is being
// cleared.
static void Rebuild(Mesh& mesh, std::vector<Vec3> vertices, std::vector<int> triangles) {
    mesh.Clear();
    mesh.vertices = std::move(vertices);
    mesh.SetTriangles(std::move(triangles));
}

void WeldMeshVertices(Mesh& mesh) {
    std::vector<Vec3> vertices;
    std::map<std::array<float, 3>, int> known;
    std::vector<int> places;
    for (const Vec3& vertex : mesh.vertices) {
        const Vec3 rounded = glm::round(vertex * 10.0f);
        // The size before the vertex is added is the number it will get. If the position is known,
        // the entry keeps its old number.
        const auto [entry, isNew] = known.try_emplace({rounded.x, rounded.y, rounded.z}, int(vertices.size()));
        if (isNew) vertices.push_back(vertex);
        places.push_back(entry->second);
    }
    std::vector<int> triangles = mesh.GetTriangles();
    for (int& corner : triangles) corner = places.at(corner);
    Rebuild(mesh, std::move(vertices), std::move(triangles));
}

static std::vector<Vec3> Transform(std::vector<Vec3> vertices, const Mat4& matrix) {
    // The 1 as fourth component makes the matrix's translation count.
    for (Vec3& vertex : vertices) vertex = matrix * Vec4(vertex, 1);
    return vertices;
}

// With only one mesh, that one is returned as it is, without its matrix. Otherwise the first mesh
// is overwritten with both, already transformed, and the other isn't changed.
Mesh* CombineMeshes(Mesh* mesh, const Mat4& matrix, Mesh* other, const Mat4& otherMatrix, float weldDistance) {
    if (!mesh || !other) return mesh ? mesh : other;
    const std::vector<Vec3> own = Transform(mesh->vertices, matrix);
    // The search uses the unchanged copy, so vertices of the other mesh never merge with each
    // other. The result begins with the same vertices, so a number found in the copy is valid in
    // both.
    std::vector<Vec3> vertices = own;
    std::vector<int> places;
    for (const Vec3& vertex : Transform(other->vertices, otherMatrix)) {
        // Takes the first vertex that is near enough, not the nearest. The comparison is strict,
        // so a distance of 0 merges nothing.
        const auto near = std::ranges::find_if(own, [&](const Vec3& candidate) {
            const Vec3 way = candidate - vertex;
            return glm::dot(way, way) < Square(weldDistance);
        });
        // The number must be taken before the vertex is added, while the size is still its future
        // place.
        places.push_back(int(near == own.end() ? vertices.size() : near - own.begin()));
        if (near == own.end()) vertices.push_back(vertex);
    }
    std::vector<int> triangles = mesh->GetTriangles();
    for (const int corner : other->GetTriangles()) triangles.push_back(places.at(corner));
    Rebuild(*mesh, std::move(vertices), std::move(triangles));
    return mesh;
}

}  // namespace game::GameUtils
