/*
 * Checks the geometry helpers with small scenes whose results can be worked out by hand. Boxes,
 * distances and triangles need only values or a few objects, the ground search needs a floor with
 * a collider and later a path delegate, and the meshes are joined in steps. In that last test the
 * order matters, since each step goes on with the mesh that the one before it left.
 */
#include "shell/util/geometry/GeometryUtils.h"

#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/testing/SceneTest.h"

namespace game {
namespace {

using testing::ElementsAre;

class GeometryUtilsTest : public SceneTest {
protected:
    // The position is in the world even with a parent: the hand at 6 below the hero at 5 is
    // expected at 6, not at 11.
    static SceneObject& Place(const Vec3& position, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create("object", parent);
        object.SetPosition(position);
        return object;
    }
    static Mesh& MakeMesh(std::vector<Vec3> vertices, std::vector<int> triangles) {
        auto& mesh = NewAsset<Mesh>("mesh");
        mesh.vertices = std::move(vertices);
        // Gives the mesh texture coordinates, so that a test can see them being discarded.
        mesh.uvs.resize(mesh.vertices.size());
        mesh.SetTriangles(std::move(triangles));
        return mesh;
    }
};

TEST_F(GeometryUtilsTest, BoundsEncloseObjects) {
    EXPECT_EQ(GameUtils::CalculateBounds(std::vector<Vec3>{{1, 2, 3}}), (Bounds{{1, 2, 3}, Vec3(0)}));
    SceneObject& low = Place({-1, 0, 2});
    low.Add<CapsuleCollider>().centre = {0, 1, 0};
    low.SetLocalScale({1, 2, 1});
    // The null entry has to be skipped, and the last object has no capsule, so its position is
    // used in both boxes.
    const std::vector<Ref<SceneObject>> objects{&low, nullptr, &Place({3, 4, 0})};
    EXPECT_EQ(GameUtils::CalculateBounds(objects), Bounds::FromMinMax({-1, 0, 0}, {3, 4, 2}));
    // The scale of 2 lifts the capsule's centre from 1 to 2, which becomes the lowest height.
    EXPECT_EQ(GameUtils::CalculateBoundsWithOffset(objects), Bounds::FromMinMax({-1, 2, 0}, {3, 4, 2}));

    SceneObject& hero = Place({5, 0, 0});
    SceneObject& hand = Place({6, 0, 0}, &hero);
    EXPECT_FALSE(GameUtils::CalculateRenderBounds(&hero));
    EXPECT_FALSE(GameUtils::CalculateRenderBounds(nullptr));
    hand.Add<MeshRenderer>().mesh = &MakeMesh({{0, 0, 0}, {1, 1, 1}}, {});
    EXPECT_EQ(GameUtils::CalculateRenderBounds(&hero), Bounds::FromMinMax({6, 0, 0}, {7, 1, 1}));
    // The hand's renderer no longer counts once the hand is inactive, and the hero has none yet.
    hand.SetActive(false);
    EXPECT_FALSE(GameUtils::CalculateRenderBounds(&hero));
    hero.Add<MeshRenderer>();
    // A renderer without a mesh still counts, as a box without size at its object's position.
    EXPECT_EQ(GameUtils::CalculateRenderBounds(&hero), (Bounds{{5, 0, 0}, Vec3(0)}));
}

TEST_F(GeometryUtilsTest, DistancesIgnoreHeights) {
    // 3 * 3 + 4 * 4 = 25; the height difference of 7 would add 49.
    EXPECT_EQ(GameUtils::GetDistSqXZ({0, 5, 0}, {3, -2, 4}), 25);
    EXPECT_EQ(GameUtils::GetDistXZ({0, 5, 0}, {3, -2, 4}), 5);
    EXPECT_EQ(GameUtils::DotXZ({1, 5, 2}, {3, 7, 4}), 11);
    EXPECT_EQ(GameUtils::SubXZ({1, 5, 2}, {3, 7, 5}), Vec3(-2, 0, -3));
    EXPECT_TRUE(Approximately(GameUtils::CalculateForward(AngleAxis(90, worldUp)), worldRight));

    Vec3 up(0, 7, 0), slope(3, 9, 4);
    // A vertical vector has no horizontal part, so nothing is left to normalize.
    EXPECT_FALSE(GameUtils::NormalizeXZ(up));
    EXPECT_EQ(up, Vec3(0));
    EXPECT_TRUE(GameUtils::NormalizeXZ(slope));
    EXPECT_TRUE(Approximately(slope, {0.6f, 0, 0.8f}));

    const auto isInside = [](const Vec3& a, const Vec3& b, const Vec3& c) {
        return GameUtils::IsTriangleInBoundsXZ(a, b, c, {0, 0, 0}, {10, 0, 10});
    };
    // Lies wholly below 0 in x; the next one lies wholly above 10 in z.
    EXPECT_FALSE(isInside({-1, 0, 5}, {-2, 0, 5}, {-1, 0, 6}));
    EXPECT_FALSE(isInside({1, 0, 11}, {2, 0, 12}, {1, 0, 13}));
    // Reaches across the rectangle, 50 above it, which must not matter.
    EXPECT_TRUE(isInside({-1, 50, 5}, {5, 50, 5}, {11, 50, 6}));
    EXPECT_TRUE(isInside({0, 0, 0}, {-1, 0, 0}, {0, 0, -1})) << "touches";
}

TEST_F(GeometryUtilsTest, FindsTheGround) {
    // The box is 1 high around -0.5, so the floor's top is at 0 and the expected height is 0.1.
    SceneObject& floor = Place({0, -0.5f, 0});
    floor.SetLayer(FindLayer("Ground"));
    floor.Add<BoxCollider>().size = {10, 1, 10};
    EXPECT_NEAR(GameUtils::CalculateGroundHeight({1, 4, 1}), 0.1f, 0.01);
    // The cast starts 5 above the point, at 2, and so still meets the floor from above.
    EXPECT_NEAR(GameUtils::CalculateGroundHeight({1, -3, 1}), 0.1f, 0.01) << "from below";
    // The search goes from 11 to 1 and ends above the floor. No path is set yet, so the point's
    // own height comes back.
    EXPECT_EQ(GameUtils::CalculateGroundHeight({1, 6, 1}), 6) << "too high";
    EXPECT_FALSE(GameUtils::CalculateGroundHeight({1, 4, 1}, GetLayerMask({"Obstacle"})));

    GameUtils::GetNearestPath() = [](const Vec3&) { return Vec3(4, 1, 4); };
    // The first search, from 35 to 25, finds nothing. The second starts from the path's height of
    // 1 and goes from 6 to -4.
    const auto ground = GameUtils::CalculateGroundHeight({1, 30, 1}, GetLayerMask({"Ground"}));
    ASSERT_TRUE(ground);
    EXPECT_NEAR(ground->height, 0.1f, 0.01);
    EXPECT_NEAR(ground->hit.point.x, 1, 0.01) << "below the point, not on the path";
    // The floor ends at 5 in x, so the second search finds nothing at 50 either.
    EXPECT_EQ(GameUtils::CalculateGroundHeight({50, 30, 1}), 30);
}

TEST_F(GeometryUtilsTest, JoinsMeshes) {
    Mesh& quad =
        MakeMesh({{0, 0, 0}, {0, 1, 0}, {1, 0, 0}, {0.02f, 1, 0}, {1, 1, 0}, {1, 0.04f, 0}}, {0, 1, 2, 3, 4, 5});
    GameUtils::WeldMeshVertices(quad);
    EXPECT_THAT(quad.vertices, ElementsAre(Vec3(0, 0, 0), Vec3(0, 1, 0), Vec3(1, 0, 0), Vec3(1, 1, 0)));
    // Old vertex 3 at {0.02, 1, 0} merges into 1 and old vertex 5 at {1, 0.04, 0} into 2; old
    // vertex 4 moves up to number 3.
    EXPECT_THAT(quad.GetTriangles(), ElementsAre(0, 1, 2, 1, 3, 2));
    EXPECT_TRUE(quad.uvs.empty());

    Mesh& triangle = MakeMesh({{0, 0, 0}, {0, 1, 0}, {1, 0, 0}}, {0, 1, 2});
    // Two of the moved corners come within 0.05 of the quad's vertices 2 and 3 and merge with
    // them. The third, at 2.05, is new and gets number 4.
    const Mat4 moved = ToMatrix({1.05f, 0, 0}, Quat(1, 0, 0, 0), Vec3(1));
    EXPECT_EQ(GameUtils::CombineMeshes(&quad, Mat4(1), &triangle, moved, 0.1f), &quad);
    EXPECT_THAT(quad.vertices,
                ElementsAre(Vec3(0, 0, 0), Vec3(0, 1, 0), Vec3(1, 0, 0), Vec3(1, 1, 0), Vec3(2.05f, 0, 0)));
    EXPECT_THAT(quad.GetTriangles(), ElementsAre(0, 1, 2, 1, 3, 2, 2, 3, 4));

    GameUtils::CombineMeshes(&quad, Mat4(1), &triangle, Mat4(1), 0);
    // The 5 vertices so far and all 3 of the triangle, although some of them are at the same
    // place.
    EXPECT_EQ(quad.vertices.size(), 8) << "nothing is nearer than that";
    EXPECT_EQ(GameUtils::CombineMeshes(nullptr, Mat4(1), &triangle, moved, 1), &triangle);
    // Still at the origin: the matrix isn't applied when there is only one mesh.
    EXPECT_EQ(triangle.vertices[0], Vec3(0));
}

}  // namespace
}  // namespace game
