/*
 * Runs small helpers for developers in a test scene and checks what they leave behind: the lines
 * that an arrow sends to the line drawer, the angles of a turning object, and the mesh, bones and
 * materials of a combined one. Components do their work in the frames that a test runs, so the
 * expectations come after RunFrames.
 */
#include "core/util/GizmosHelper.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/testing/SceneTest.h"
#include "shell/util/development/Rotate.h"
#include "shell/util/development/ShowCombineMesh.h"
#include "shell/util/geometry/DrawArrowUtil.h"

namespace game {
namespace {

using testing::ElementsAre;

class AidsTest : public SceneTest {
protected:
    // The skin's only bone is its own object, so a test can tell from the bones which skins were
    // combined, and in which order.
    static SkinnedMeshRenderer& MakeSkin(const Vec3& place) {
        auto& mesh = NewAsset<Mesh>("triangle");
        mesh.vertices = {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}};
        mesh.SetTriangles({0, 1, 2});
        SceneObject& object = SceneObject::Create("part");
        object.SetPosition(place);
        auto& skin = object.Add<SkinnedMeshRenderer>();
        skin.mesh = &mesh;
        skin.bones = {&object};
        return skin;
    }
};

TEST_F(AidsTest, ArrowsHaveAHead) {
    std::vector<Vec3> ends;
    // Collects only where the lines end: first the tip, then the two strokes of the head.
    QZ::GizmosHelper::LineDrawer() = [&](const Vec3&, const Vec3& end) { ends.push_back(end); };
    DrawArrowUtil::ForDebug({1, 0, 0}, {0, 0, 2}, 1, 30);
    ASSERT_EQ(ends.size(), 3);
    EXPECT_EQ(ends[0], Vec3(1, 0, 2));
    // The first stroke is turned by 180 + 30 = 210 degrees from forward, which gives {-0.5, 0,
    // -0.866} from the tip at {1, 0, 2}.
    EXPECT_TRUE(Approximately(ends[1], {0.5f, 0, 2 - std::sqrt(0.75f)}));
    EXPECT_TRUE(Approximately(ends[2], {1.5f, 0, 2 - std::sqrt(0.75f)}));
}

TEST_F(AidsTest, ObjectsTurn) {
    SceneObject& object = SceneObject::Create("coin");
    object.SetAngles({0, 10, 0});
    object.Add<Rotate>();
    RunFrames(2, 0.5f);
    // Two frames of half a second at 100 degrees a second add 100 to the 10 at the start.
    EXPECT_NEAR(object.GetAngles().y, 110, 0.01);
}

TEST_F(AidsTest, MeshesAreShownAsOne) {
    SkinnedMeshRenderer& left = MakeSkin({5, 0, 0});
    SkinnedMeshRenderer& right = MakeSkin({7, 0, 0});
    const Ref<Material> material = &NewAsset<Material>("Skin");
    for (const bool isOne : {true, false}) {
        SceneObject& object = SceneObject::Create("whole");
        auto& whole = object.Add<ShowCombineMesh>();
        whole.smrs = {&left, &right};
        // Must be ignored because there are renderers; otherwise there would be a third part when
        // the parts stay separate.
        whole.meshs = {left.mesh};
        whole.mat = material;
        whole.isCombineOneMesh = isOne;
        RunFrames(1);
        const auto& shown = *object.Get<SkinnedMeshRenderer>();
        const Ref mesh = shown.mesh;
        // The triangles are 1 wide and start at 5 and 7, so the box reaches from 5 to 8 only if
        // the matrix of each renderer's object is applied.
        EXPECT_EQ(mesh->GetBounds(), Bounds::FromMinMax({5, 0, 0}, {8, 1, 0}));
        EXPECT_EQ(mesh->subMeshes.size(), isOne ? 1 : 2);
        EXPECT_EQ(shown.sharedMaterials, std::vector(mesh->subMeshes.size(), material));
        EXPECT_THAT(shown.bones, ElementsAre(&left.GetSceneObject(), &right.GetSceneObject()));
        Destroy(&object);
        RunFrames(2);
        // The combined mesh belongs to the component and has to go with it.
        EXPECT_FALSE(mesh);
    }
}

}  // namespace
}  // namespace game
