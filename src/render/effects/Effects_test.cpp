/*
 * Runs effects for a few frames on one object and compares the mesh, the transform or the material
 * values that come out. Billboards draw through a MeshRenderer below the effect, which Drawn
 * dereferences, so the tests run a frame before they call it. MakeAtlas has a single sprite that
 * fills its texture, which keeps the expected coordinates simple.
 */
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "render/atlas/DynamicAtlas.h"
#include "render/effects/AttachTransform.h"
#include "render/effects/FXBillboard.h"
#include "render/effects/FXBillboardParticle.h"
#include "render/effects/HueShift.h"
#include "render/testing/IconTest.h"

namespace game {
namespace {

class EffectsTest : public IconTest {
protected:
    /// An atlas that is all one sprite.
    static Atlas* MakeAtlas() {
        auto& atlas = NewAsset<Atlas>("effects");
        atlas.texture = &NewAsset<Texture>("effects", 8, 8);
        atlas.sprites = {{.name = "fire", .width = 8, .height = 8}};
        return &atlas;
    }

    const Mesh& Drawn() const { return *effect.GetBelow<MeshRenderer>()->mesh; }

    SceneObject& effect = SceneObject::Create("effect");
};

TEST_F(EffectsTest, ABillboardGrowsAndPlaysItsFlipBookInALoop) {
    auto& billboard = effect.Add<FXBillboard>();
    billboard.SetAtlas(MakeAtlas());
    billboard.Duration = billboard.TileY = 2;
    billboard.TileX = 4;
    billboard.MaxFrames = 8;
    billboard.ToSize = 3;
    const struct {
        float halfSize;
        Vec2 tile;
    } steps[] = {{0.75f, {0.5f, 0.5f}}, {1, {0, 0}}, {1.25f, {0.5f, 0}}, {0.5f, {0, 0.5f}}};
    // Duration 2 with 8 tiles gives 0.25 s a tile. After 0.5 s the size is 1 + 2 * 0.25 = 1.5,
    // half of it 0.75, and tile 2 of the first row starts at u = 2 / 4. After 2 s both are back at
    // the start.
    for (const auto& step : steps) {
        RunFrames(2, 0.25f);
        EXPECT_EQ(Drawn().vertices.at(2), Vec3(step.halfSize, step.halfSize, 0));
        EXPECT_EQ(Drawn().uvs.at(0), step.tile);
    }
    EXPECT_EQ(billboard.GetSpriteName(), "fire");
}

TEST_F(EffectsTest, ADynamicBillboardDrawsASpriteThatWasThereAlreadyAndReleasesItsOwnUseOnly) {
    WriteIcon("fire", 8, 8);
    SceneObject& prefab = SceneObject::CreateTemplate("flame");
    auto& settings = prefab.Add<FXBillboard>();
    settings.AtlasType = FXAtlasType::Dynamic;
    settings.SetSpriteName("fire");
    DynamicAtlasManager& atlases = *DynamicAtlasManager::GetInstance();
    const auto find = [&] { return atlases.GetAtlasSprite("fire", eDynamicAtlasType::FX); };
    atlases.PreLoadSpriteFromFxTemplate(prefab);
    RunFramesUntil(find);

    Clone(prefab, &effect);
    RunFrames(1);
    atlases.PreLoadSpriteFromFxTemplate(prefab);
    // Two dismissals match the two preloads, so the clone's own use is what still keeps the
    // sprite. Hiding the clone ends that use, and the sprite is gone.
    atlases.DismissSpritesOfFxTemplate(prefab);
    atlases.DismissSpritesOfFxTemplate(prefab);
    RunFrames(1);
    EXPECT_EQ(Drawn().vertices.size(), 4u);
    effect.SetActive(false);
    EXPECT_FALSE(find());
}

TEST_F(EffectsTest, AParticleBillboardDrawsTheLiveParticlesOnly) {
    auto& system = effect.Add<ParticleSystem>();
    // Paused, so that the frame steps don't age or move the particles set by hand.
    system.Pause();
    system.staysInWorld = true;
    system.EditParticles().assign(5, {.position = {3, 0, 0}, .size = 2, .remainingLifetime = 0.5f});
    effect.SetPosition({1, 0, 0});
    auto& billboard = effect.Add<FXBillboardParticle>();
    billboard.SetAtlas(MakeAtlas());
    billboard.ToSize = 0;
    RunFrames(1);
    // The particles stand at world x 3 and the object at 1, so its mesh has them at 2.
    EXPECT_EQ(Drawn().GetBounds(), Bounds({2, 0, 0}, {0.5f, 0.5f, 0}));
    system.EditParticles().resize(2);
    RunFrames(1);
    // Two quads of six indices; those of the three removed particles must be gone.
    EXPECT_EQ(Drawn().GetTriangles().size(), 12u);
}

TEST_F(EffectsTest, AnAttachedObjectFollowsAlongItsFreeAxesUntilItIsDetached) {
    SceneObject& bone = SceneObject::Create("bone");
    effect.SetPosition({0, 1, 1});
    AttachTransform::SetGroundHeight(0.5f);
    AttachTransform::Attach(effect, bone, false, false, false, HeightLock::LockedToGround, true);
    bone.SetPosition({2, 3, 4});
    bone.SetAngles({0, 90, 0});
    RunFrames(1);
    // The offset (0, 1, 1) turned by 90 degrees is (1, 1, 0), which puts the object at (3, 4, 4).
    // Ground height and the pinned z then replace y and z.
    EXPECT_TRUE(Approximately(effect.GetPosition(), {3, 0.5f, 1}));
    EXPECT_TRUE(Approximately(effect.GetRotation(), bone.GetRotation()));

    AttachTransform::Detach(effect);
    effect.SetPosition({9, 9, 9});
    RunFrames(1);
    EXPECT_EQ(effect.GetPosition(), Vec3(9));
}

TEST_F(EffectsTest, AHueShiftKeepsGreyAndNeedsAllThreeValues) {
    auto& material = NewAsset<Material>("flame");
    effect.Add<MeshRenderer>().sharedMaterials = {&material};
    material.Set("_HueShift", 120);
    material.Set("_Value", 2);
    auto& shift = effect.Add<HueShift>();
    EXPECT_FALSE(material.Has("_HueShiftR"));
    material.Set("_Sat", 1);
    shift.DoHueShift();
    // A row's dot product with ones is what it makes of white. The same result of 2, the _Value,
    // in all three channels means that grey stays grey.
    for (const char* row : {"_HueShiftR", "_HueShiftG", "_HueShiftB"})
        EXPECT_NEAR(glm::dot(material.Get<Vec4>(row), Vec4(1)), 2, 0.01f);
    EXPECT_NEAR(material.Get<Vec4>("_HueShiftB").x, 3.063f, 0.001f);
}

}  // namespace
}  // namespace game
