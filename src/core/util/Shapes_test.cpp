/*
 * Checks the vertices, texture coordinates and indices of one rectangle and of one disc with four
 * segments.
 */
#include "core/util/Shapes.h"

#include "engine/stage/looks/Mesh.h"
#include "engine/testing/SceneTest.h"

namespace QZ {
namespace {

using testing::ElementsAre;

using ShapesTest = SceneTest;

TEST_F(ShapesTest, AreSimpleMeshes) {
    const Mesh& quad = Misc::MakeQuadMesh(-1, 0, 1, 3);
    EXPECT_THAT(quad.vertices, ElementsAre(Vec3(-1, 0, 0), Vec3(-1, 3, 0), Vec3(1, 3, 0), Vec3(1, 0, 0)));
    EXPECT_THAT(quad.uvs, ElementsAre(Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)));
    EXPECT_THAT(quad.GetTriangles(), ElementsAre(0, 1, 3, 1, 2, 3));

    const Mesh& disc = Misc::MakeCircleMesh(1, 4);
    const Vec3 corners[] = {{1, 0, 0}, {0, 1, 0}, {-1, 0, 0}, {0, -1, 0}, {0, 0, 0}};
    // Ends the test when the counts differ, since the loop below would read past the end of a
    // shorter list.
    ASSERT_EQ(disc.vertices.size(), std::size(corners));
    for (size_t i = 0; i < std::size(corners); ++i) {
        // Sine and cosine of quarter turns aren't exact in floats, so the corners are compared
        // with a tolerance.
        EXPECT_TRUE(Approximately(disc.vertices[i], corners[i]));
        EXPECT_TRUE(Approximately(Vec3(disc.uvs[i], 0), corners[i] + Vec3(0.5f, 0.5f, 0)));
    }
    EXPECT_THAT(disc.GetTriangles(), ElementsAre(1, 0, 4, 2, 1, 4, 3, 2, 4, 0, 3, 4));
}

}  // namespace
}  // namespace QZ
