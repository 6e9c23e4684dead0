/*
 * Checks the mesh edits by their resulting vertices and corner lists, and the ray queries on walls
 * across the z axis. Vertices lie along x at their own index, so the x values left after an edit
 * show which vertices survived and in what order. Each case of the vertex table starts from a new
 * mesh, while the triangle test makes its edits one after another on the same mesh, so its steps
 * depend on their order.
 */
#include "shell/util/geometry/MeshUtils.h"

#include "engine/stage/looks/Mesh.h"
#include "engine/testing/SceneTest.h"

namespace game {
namespace {

using testing::Each;
using testing::ElementsAre;
using List = std::vector<int>;

class MeshUtilsTest : public SceneTest {
protected:
    /// Vertices at these places along x, and triangles between them.
    static Mesh& MakeMesh(const std::vector<float>& places, List corners) {
        auto& mesh = NewAsset<Mesh>("mesh");
        for (const float x : places) mesh.vertices.emplace_back(x, 0, 0);
        mesh.SetTriangles(std::move(corners));
        return mesh;
    }
    static std::vector<float> Places(const Mesh& mesh) {
        std::vector<float> places;
        for (const Vec3& vertex : mesh.vertices) places.push_back(vertex.x);
        return places;
    }
    /// A triangle across the z axis.
    static void AddWall(Mesh& mesh, float z) {
        const int first = int(mesh.vertices.size());
        mesh.vertices.insert(mesh.vertices.end(), {{0, 0, z}, {0, 2, z}, {2, 0, z}});
        // Changes a copy of the corners and sets it back, so the walls already there remain.
        List corners = mesh.GetTriangles();
        corners.insert(corners.end(), {first, first + 1, first + 2});
        mesh.SetTriangles(corners);
    }
};

TEST_F(MeshUtilsTest, EditsVertices) {
    // The expected state after the edit, as x values and corners.
    struct Case {
        std::string name;
        std::function<void(Mesh&)> edit;
        std::vector<float> places;
        List corners;
    };
    const Case cases[] = {
        {"remove a shared one", [](Mesh& m) { MeshUtils::RemoveVerts(List{1}, m); }, {0, 2, 3, 4, 5}, {1, 2, 3}},
        {"move one twice",
         [](Mesh& m) { MeshUtils::MoveVerts(List{0, 5, 5}, {1, 0, 0}, m); },
         {1, 1, 2, 3, 4, 7},
         {0, 1, 2, 1, 2, 3, 2, 3, 4}},
        {"snap",
         [](Mesh& m) { MeshUtils::SnapVertsOnAxis(List{0, 5}, {-5, 0, 0}, 2, m); },
         {-2, 1, 2, 3, 4, -2},
         {0, 1, 2, 1, 2, 3, 2, 3, 4}},
        {"fuse",
         [](Mesh& m) { EXPECT_EQ(MeshUtils::FuseVerts(List{4, 1, 3}, m), 1); },
         {0, 1, 2, 5},
         {0, 1, 2, 1, 2, 1, 2, 1, 1}},
        {"fuse one",
         [](Mesh& m) { EXPECT_EQ(MeshUtils::FuseVerts(List{4}, m), MeshUtils::IndexInvalid); },
         {0, 1, 2, 3, 4, 5},
         {0, 1, 2, 1, 2, 3, 2, 3, 4}},
        {"fuse neighbours of the first",
         [](Mesh& m) { MeshUtils::FuseCloseVerts(List{2, 1, 3}, m, 1.5f); },
         {0, 1, 3, 4, 5},
         {0, 1, 1, 1, 1, 2, 1, 2, 3}},
        {"fuse at no distance",
         [](Mesh& m) { MeshUtils::FuseCloseVerts(List{2, 1, 3}, m, 1); },
         {0, 1, 2, 3, 4, 5},
         {0, 1, 2, 1, 2, 3, 2, 3, 4}},
        {"remove unused",
         [](Mesh& m) { MeshUtils::RemoveTriangles(List{0}, m), MeshUtils::RemoveUnusedVerts(m); },
         {1, 2, 3, 4},
         {0, 1, 2, 1, 2, 3}},
        {"duplicate",
         [](Mesh& m) { MeshUtils::DuplicateVerts(List{4, 0}, m); },
         {0, 1, 2, 3, 4, 5, 4, 0},
         {0, 1, 2, 1, 2, 3, 2, 3, 4}},
    };
    for (const Case& c : cases) {
        // Three triangles in a strip: vertex 2 is in all of them, 1 and 3 are in two, and 5 is in
        // none.
        Mesh& mesh = MakeMesh({0, 1, 2, 3, 4, 5}, {0, 1, 2, 1, 2, 3, 2, 3, 4});
        c.edit(mesh);
        EXPECT_EQ(Places(mesh), c.places) << c.name;
        EXPECT_EQ(mesh.GetTriangles(), c.corners) << c.name;
    }
    // The mesh has one vertex, so 1 is the first index out of range.
    EXPECT_THROW(MeshUtils::MoveVerts(List{1}, Vec3(0), MakeMesh({0}, {})), std::out_of_range);
}

TEST_F(MeshUtilsTest, EditsTriangles) {
    Mesh& mesh = MakeMesh({}, {});
    MeshUtils::AddUnitTriangle(mesh);
    EXPECT_THAT(mesh.vertices, ElementsAre(Vec3(0, 0, 0), Vec3(-1, 0, 0), Vec3(0, 0, 1)));
    EXPECT_THAT(mesh.GetTriangles(), ElementsAre(0, 1, 2));
    EXPECT_THAT(mesh.normals, ElementsAre(worldUp, worldUp, worldUp));
    EXPECT_THAT(mesh.uvs, Each(Vec2(0)));

    // The copy becomes vertex 3, which no triangle uses until the next step.
    MeshUtils::DuplicateVerts(List{0}, mesh);
    EXPECT_EQ(MeshUtils::CalculateNumUnusedVerts(mesh), 1);
    // Vertex 3 lies where 0 does, so this is the first triangle seen from its other side.
    MeshUtils::AddTriangles(List{3, 2, 1}, mesh);
    // The two triangles use four vertices between them, so four are added and not six.
    MeshUtils::DuplicateTriangles(List{0, 1}, mesh);
    EXPECT_EQ(mesh.vertices.size(), 8);
    EXPECT_THAT(mesh.GetTriangles(), ElementsAre(0, 1, 2, 3, 2, 1, 4, 5, 6, 7, 6, 5));
    // Triangles 2 and 3 are the copies. They share vertices 5 and 6, which must rise by 1 and not
    // by 2.
    MeshUtils::MoveTriangles(List{2, 3}, {0, 1, 0}, mesh);
    EXPECT_EQ(mesh.vertices[1], Vec3(-1, 0, 0));
    EXPECT_EQ(mesh.vertices[5], Vec3(-1, 1, 0)) << "though two triangles have it";
    MeshUtils::ChangeTrianglesWinding(List{2}, mesh);
    // Triangle 2 is 6 5 4 by now, and it becomes triangle 1 when 0 is removed.
    MeshUtils::RemoveTriangles(List{0, 3}, mesh);
    EXPECT_THAT(mesh.GetTriangles(), ElementsAre(3, 2, 1, 6, 5, 4));

    EXPECT_EQ(MeshUtils::CalculateNumTriangles(mesh), 2);
    EXPECT_FALSE(MeshUtils::GetTriangle(2, mesh));
    // The corners are (0, 1, 1), (-1, 1, 0) and (0, 1, 0).
    EXPECT_TRUE(
        Approximately(MeshUtils::CalculateTriangleCenter(*MeshUtils::GetTriangle(1, mesh)), {-1 / 3.f, 1, 1 / 3.f}));
}

TEST_F(MeshUtilsTest, FindsWhatARayMeets) {
    Mesh& mesh = MakeMesh({}, {});
    const Ray ray{{0.5f, 0.5f, 0}, worldForward};
    EXPECT_EQ(MeshUtils::CalculateSelectedVert(ray, mesh), MeshUtils::IndexInvalid);
    // Triangle 0 is behind the ray, 1 is at distance 9, and 2 and 3 are both at 5.
    for (const float z : {-1.0f, 9.0f, 5.0f, 5.0f}) AddWall(mesh, z);
    EXPECT_EQ(MeshUtils::CalculateSelectedTriangle(ray, mesh), 2) << "the first of the nearest, and none behind";
    // Vertex 0 belongs to the wall behind the start. The same corner of the other walls is equally
    // near to the line, and the first wins.
    EXPECT_EQ(MeshUtils::CalculateSelectedVert(ray, mesh), 0);
    EXPECT_EQ(MeshUtils::CalculateSelectedVert({{1.9f, 0.2f, 0}, worldForward}, mesh), 2);
    // Beyond the slanted edge, where x + y is 2.
    EXPECT_EQ(MeshUtils::CalculateSelectedTriangle({{1.5f, 1.5f, 0}, worldForward}, mesh), MeshUtils::IndexInvalid);
    // The ray runs parallel to the walls, so it meets none of their planes.
    EXPECT_EQ(MeshUtils::CalculateSelectedTriangle({{0.5f, 0.5f, 0}, worldUp}, mesh), MeshUtils::IndexInvalid);
    EXPECT_EQ(MeshUtils::RayTriangleIntersect({{1, 1, 0}, worldForward}, *MeshUtils::GetTriangle(1, mesh)), 9)
        << "on its edge";
}

}  // namespace
}  // namespace game
