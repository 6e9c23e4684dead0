/*
 * Runs the components in a small scene and checks what they leave behind: which obstacles are
 * active, whether a mix of lightmaps is reported, where rounded positions land, and how a decal
 * fades and vanishes. Each test hangs its objects and components on the fixture's root.
 */
#include "characters/props/BakeMeshHelper.h"
#include "characters/props/DecalDestroy.h"
#include "characters/props/ObstacleHelper.h"
#include "characters/props/PlacementTools.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/navigation/SquareObstacle.h"
#include "engine/stage/looks/Material.h"
#include "engine/testing/SceneTest.h"

namespace game {
namespace {

using namespace testing;

struct PropsTest : SceneTest {
    SceneObject& root = SceneObject::Create("root");
};

TEST_F(PropsTest, ObstaclesAreShownByExactNameOrBySubstring) {
    auto& helper = root.Add<ObstacleHelper>();
    helper.m_FxOb = &SceneObject::CreateTemplate("fx");
    const ObjectTemplate owner(*helper.m_FxOb);
    // Starting at 2 on all axes reveals that only x is replaced later.
    SceneObject::Create("spark", helper.m_FxOb.Get()).SetLocalScale(Vec3(2));
    for (const char* name : {"a", "b", "ab"}) {
        auto& obstacle = SceneObject::Create(name, &root);
        obstacle.SetActive(false);
        obstacle.Add<SquareObstacle>();
        obstacle.Add<SceneObstacleFxLength>().m_Length = 3;
        // Without a child the obstacle would be ignored.
        SceneObject::Create("anchor", &obstacle);
    }
    const auto shown = [&] {
        std::string names;
        // This search leaves out inactive objects, so it lists just the obstacles on show.
        for (const auto* obstacle : root.GetAllBelow<SquareObstacle>()) names += obstacle->GetName() + " ";
        return names;
    };

    ObstacleHelper::Instance()->InitObstacle("ab,c");
    EXPECT_EQ(shown(), "ab ");
    EXPECT_EQ(root.FindName("spark")->GetLocalScale(), Vec3(3, 2, 2));
    helper.ShowObstacle("ab,c");
    EXPECT_EQ(shown(), "a b ab ");
    helper.DispearObstacle();
    EXPECT_EQ(shown(), "");
    EXPECT_EQ(root.FindName("spark"), nullptr);
}

TEST_F(PropsTest, LightmapsMayOnlyMixAcrossCells) {
    auto& helper = root.Add<BakeMeshHelper>();
    helper.m_GeometryRoot = &root;
    helper.m_ZoneEnd = {100, 64};
    const auto addMesh = [&](float x, int lightmap) {
        auto& object = SceneObject::Create("mesh", &root);
        object.SetPosition({x, 0, 5});
        object.Add<MeshRenderer>().lightmapIndex = lightmap;
    };
    // Cells are 64 wide, so 5 and 6 share the first one, but the index -1 does not count as a
    // lightmap. 70 is alone in the second cell, and 130 lies past both.
    for (const auto& [x, lightmap] : {std::pair(5.f, 0), {6, -1}, {70, 1}, {130, 2}}) addMesh(x, lightmap);
    EXPECT_TRUE(helper.ValidateGroup());
    // 120 is beyond the zone's end at 100 but still in the second cell, which reaches 128. There
    // lightmap 0 meets the 1 of the mesh at 70.
    addMesh(120, 0);
    EXPECT_FALSE(helper.ValidateGroup());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("root bake check failed")));
}

TEST_F(PropsTest, PositionsAreRoundedWithHalvesToEven) {
    auto& snap = root.Add<SnapPositionHelper>();
    // Three decimals keep 2.5 and 3.5 intact, so the later rounding to whole numbers meets true
    // halves: one goes down to 2, the other up to 4.
    root.SetLocalPosition({2.5, 3.5, -1.23456});
    snap.RoundPos2Fixed();
    EXPECT_FLOAT_EQ(root.GetLocalPosition().z, -1.235f);
    snap.m_FixedPoints = 0;
    snap.RoundPos2Fixed();
    EXPECT_EQ(root.GetLocalPosition(), Vec3(2, 4, -1));
}

TEST_F(PropsTest, ADecalFadesByFramesAndGoesByTime) {
    auto& renderer = root.Add<MeshRenderer>();
    renderer.sharedMaterials = {&NewAsset<Material>("scorch")};
    // The reference becomes null when the component is destroyed, so it can be checked afterwards.
    const engine::Ref decal = &root.Add<DecalDestroy>();
    RunFrames(99);
    // About 100 steps of 1/400 have been taken; the tolerance covers four steps.
    EXPECT_NEAR(renderer.GetMaterial()->GetColour().a, 0.75, 0.01);
    // These frames pass the lifetime of 10 seconds, long before the 400 frames of the fade are
    // over.
    RunFrames(3);
    EXPECT_FALSE(decal);
}

}  // namespace
}  // namespace game
