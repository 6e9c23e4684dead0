/*
 * Builds flat meshes at z = 0 as new assets, each with vertices, one texture coordinate per vertex
 * and triangle indices.
 */
#include "core/util/Shapes.h"

#include "engine/stage/looks/Mesh.h"

#include <cmath>
#include <numbers>

namespace QZ::Misc {

Mesh& MakeQuadMesh(float xmin, float ymin, float xmax, float ymax) {
    auto& mesh = NewAsset<Mesh>("Quad");
    mesh.vertices = {{xmin, ymin, 0}, {xmin, ymax, 0}, {xmax, ymax, 0}, {xmax, ymin, 0}};
    mesh.uvs = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    mesh.SetTriangles({0, 1, 3, 1, 2, 3});
    return mesh;
}

Mesh& MakeCircleMesh(float radius, int segs) {
    auto& mesh = NewAsset<Mesh>("Circle");
    std::vector<int> triangles;
    for (int i = 0; i < segs; ++i) {
        const float angle = 2 * std::numbers::pi_v<float> * float(i) / float(segs);
        mesh.vertices.emplace_back(std::cos(angle) * radius, std::sin(angle) * radius, 0);
        // The centre is added after the loop, so its index is segs. The remainder closes the ring:
        // with 4 segments the last triangle is 0, 3, 4.
        triangles.insert(triangles.end(), {(i + 1) % segs, i, segs});
    }
    mesh.vertices.emplace_back(0);
    for (const Vec3& vertex : mesh.vertices) mesh.uvs.push_back(Vec2(vertex) + 0.5f);
    mesh.SetTriangles(std::move(triangles));
    return mesh;
}

}  // namespace QZ::Misc
