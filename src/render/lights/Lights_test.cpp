/*
 * Runs the light components in small scenes for a set number of frames and compares what they hand
 * to shaders, materials and cameras with values worked out by hand. Published reads the global
 * shader values, and MaterialOf reads the first material of an object found by its path. The
 * components set themselves up in the frames that run, so their settings go in before the first
 * RunFrames.
 */
#include "engine/draw/Shot.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/cameras/Projector.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/stage/looks/Rendering.h"
#include "engine/testing/SceneTest.h"
#include "render/lights/ContactShadow.h"
#include "render/lights/DragonProjector.h"
#include "render/lights/DynamicPointLightInstance.h"
#include "render/lights/QZLensFlare.h"
#include "render/lights/ShadowProjector.h"

namespace game {
namespace {

class LightsTest : public SceneTest {
protected:
    template <class T>
    static T Published(std::string_view name) {
        return GetRendering().shaderValues.Get<T>(name);
    }
    static Material& MaterialOf(const SceneObject& object, std::string_view part) {
        return *object.FindPath(part)->Get<Renderer>()->sharedMaterials.at(0);
    }
};

TEST_F(LightsTest, PointLightsTakeSlotsOnlyWhileTheyPlay) {
    SceneObject& prefab = SceneObject::CreateTemplate("flash");
    auto& settings = prefab.Add<DynamicPointLightInstance>();
    settings.Intensity = Curve::Linear(0, 0, 1, 1);
    settings.IntensityFallOffDistance = 2;
    GenericPoolManager& pool = GenericPoolSingleton::Instance()->GetLightPool();
    pool.Register(prefab, 6, Persistence::Always);
    RunFrames(1);
    EXPECT_EQ(Published<Vec4>("_QZGPointLightMultiplier"), Vec4(0));

    pool.Use("flash")->SetActive(true);
    RunFrames(3, 0.25f);
    SceneObject& second = *pool.Use("flash");
    second.SetPosition({1, 2, 3});
    second.SetActive(true);
    RunFrames(1, 0.25f);
    // A fall-off distance of 2 gives 25 / (2 * 2) = 6.25 for both lights, and the two free slots
    // stay at 0.
    EXPECT_EQ(Published<Vec4>("_QZGPointLightMultiplier"), Vec4(6.25f, 6.25f, 0, 0));
    // The linear curve makes the intensity equal to the phase. The first light is in its fourth
    // frame and the second in its first, which counts as phase 0, so they stand at 3 * 0.25 = 0.75
    // and 0.
    EXPECT_EQ(Published<Vec4>("_QZGPointLightIntensity"), Vec4(0.75f, 0, 1, 1));

    RunFrames(2, 0.25f);
    // The first light has run past its end and left the list, so the second, now at 0.5, moves
    // down from slot 1 to slot 0.
    EXPECT_EQ(Published<Vec4>("_QZGPointLightIntensity"), Vec4(0.5f, 1, 1, 1));
    EXPECT_EQ(glm::transpose(Published<Mat4>("_QZGPointLightPosition"))[0], Vec4(1, 2, 3, 0));
}

TEST_F(LightsTest, AContactShadowStaysOnTheGroundAndFadesAsItsCharacterRises) {
    SceneObject& hero = SceneObject::Create("hero");
    SceneObject::Create("Hips", &hero).SetLocalPosition(worldUp);
    hero.Add<ContactShadow>();
    hero.SetLocalScale(Vec3(2));
    hero.SetPosition({0, 1, 7});
    RunFrames(1);
    SceneObject& eye = SceneObject::Create("eye");
    const Shot shot = Shot::Take(eye.Add<Camera>());
    ASSERT_EQ(shot.drawings.size(), 1u);
    const Vec3 corner = shot.drawings[0].places[0] * Vec4(0.5f, 0, 0.5f, 1);
    // The ground point below the hips is (0, 0, 7), so this corner lies 1.5 away along x and z,
    // which makes the shadow 3 wide.
    EXPECT_LT(glm::distance(corner, Vec3(1.5f, 0, 8.5f)), 0.05f);
    EXPECT_EQ(MaterialOf(hero, "HipShadow").Get<float>("_Alpha"), 0.5f);
    EXPECT_FALSE(hero.FindName("LeftFootShadow"));
}

TEST_F(LightsTest, ALensFlareFadesBehindAWallAndBehindTheCamera) {
    SceneObject& eye = SceneObject::Create("eye");
    eye.SetTag("MainCamera");
    eye.Add<Camera>();
    SceneObject& sun = SceneObject::Create("sun");
    sun.SetPosition({0, 0, 20});
    auto& flare = sun.Add<QZLensFlare>();
    // One more than kMaxFlares, so the ninth must be left out: 8 quads of 4 vertices make 32.
    flare.flares.assign(9, {.distance = 0.5f});
    RunFrames(1);
    const Material& material = MaterialOf(sun, "LensFlare");
    EXPECT_EQ(sun.GetBelow<Renderer>()->mesh->vertices.size(), 32u);
    // Row 3 of the second matrix is the eighth element, halfway between the sun at z = 20 and the
    // camera at 0.
    EXPECT_EQ(Vec3(glm::transpose(material.Get<Mat4>("_Positions2"))[3]), Vec3(0, 0, 10));

    SceneObject& wall = SceneObject::Create("wall");
    wall.SetPosition({0, 0, 10});
    wall.Add<BoxCollider>();
    RunFrames(3, 0.25f);
    // The fade starts at 1 and loses 0.25 in each of the three frames with the wall in the way.
    EXPECT_EQ(material.Get<float>("_Alpha"), 0.25f);
    wall.SetActive(false);
    RunFrames(1, 0.25f);
    EXPECT_EQ(material.Get<float>("_Alpha"), 0.5f);
    sun.SetPosition({0, 0, -20});
    RunFrames(1, 0.25f);
    // The wall is still hidden and blocks nothing, so this fade comes from the sun's negative
    // depth in the view.
    EXPECT_EQ(material.Get<float>("_Alpha"), 0.25f);
}

TEST_F(LightsTest, TheDragonSweepsAgainAndAgainWithAMaterialOfItsOwn) {
    SceneObject& sky = SceneObject::Create("sky");
    auto& shared = NewAsset<Material>("shadow");
    auto& dragon = sky.Add<DragonProjector>();
    dragon.projector = &sky.Add<Projector>();
    dragon.projector->material = &shared;
    dragon.textures = {&NewAsset<Texture>("wings")};
    dragon.frames = {{0, 0.25f}, {7, 0.25f}, {0, 0.5f}};
    dragon.defaultPath = {{10, 0, 0}, {20, 0, 0}};
    dragon.defaultTime = dragon.interval = 1;
    // The frames last 1 second together, so 7.3 wraps to 0.3, inside the second frame's span from
    // 0.25 to 0.5.
    EXPECT_EQ(dragon.TimeToFrame(7.3), 1);
    EXPECT_EQ(dragon.TimeToFrame(7), 0);

    int sweeps = 0;
    for (int frame = 0; frame < 100; ++frame) {
        const bool wasAtHome = sky.GetPosition() == Vec3(0);
        RunFrames(1);
        if (wasAtHome && sky.GetPosition().x >= 10) ++sweeps;
    }
    EXPECT_GE(sweeps, 3);
    EXPECT_TRUE(dragon.projector->material->Has("_NextTex"));
    EXPECT_FALSE(shared.Has("_NextTex"));
}

TEST_F(LightsTest, AShadowProjectorProjectsWhatItsCameraSeesOfTheCasters) {
    SceneObject& sun = SceneObject::Create("sun");
    auto& projector = sun.Add<Projector>();
    projector.material = &NewAsset<Material>("shadow");
    sun.Add<ShadowProjector>().layerMask = 0b100;
    RunFrames(1);
    const Camera& camera = *sun.Get<Camera>();
    EXPECT_EQ(camera.GetPixelSize(), Vec2(360, 640));
    EXPECT_EQ(camera.cullingMask, projector.ignoredLayers);
    EXPECT_EQ(projector.material->Get<Ref<Texture>>("_ShadowTex").Get(), camera.target.Get());
}

}  // namespace
}  // namespace game
