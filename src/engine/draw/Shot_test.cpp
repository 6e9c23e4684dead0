/*
 * Puts a few coloured shapes, lights or cameras into a scene, takes a screenshot and compares
 * single pixels with the colours expected there. The fixture's camera and the size of its screen
 * fix how units become pixels, and the tests place their shapes by that scale. Each look takes a
 * new screenshot, so a test can change a material, mesh or camera between two looks and see the
 * effect. Frames run only where something needs time or a render texture must be filled.
 */
#include "engine/draw/Shot.h"

#include "engine/assets/Resources.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/cameras/Projector.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/stage/looks/Light.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/stage/looks/Trail.h"
#include "engine/standins/Sculptor.h"
#include "engine/testing/UITest.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "engine/window/Screen.h"

#include <EGL/egl.h>

namespace engine {
namespace {

/// A screen of 100 by 100 pixels, and a camera that sees 10 by 10 units around the origin on it.
class ShotTest : public UITest {
protected:
    // The member camera is made before this body runs. SeenAt() relies on this size: ten pixels
    // for each unit.
    ShotTest() { GetInput().Resize(100, 100); }

    static Camera& AddCamera(SceneObject* parent = nullptr) {
        auto& camera = SceneObject::Create("camera", parent).Add<Camera>();
        camera.GetSceneObject().SetPosition({0, 0, -10});
        camera.isOrthographic = true;
        return camera;
    }

    static Material& NewMaterial(std::string shader, const Colour& colour) {
        auto& material = NewAsset<Material>("material");
        material.shaderName = std::move(shader);
        material.SetColour(colour);
        return material;
    }

    /// Two units wide, facing the camera.
    static MeshRenderer& AddSquare(const Vec3& place, const Colour& colour, std::string shader = "Unlit") {
        auto& renderer = SceneObject::Create("square").Add<MeshRenderer>();
        renderer.GetSceneObject().SetPosition(place);
        renderer.mesh = &NewAsset<Mesh>("square");
        renderer.mesh->vertices = {{-1, -1, 0}, {-1, 1, 0}, {1, -1, 0}, {1, 1, 0}};
        renderer.mesh->normals.assign(4, -worldForward);
        // Both triangles run clockwise as the camera sees them, which makes this side the front.
        // Another order of the indices could turn a triangle's back to the camera and leave it
        // undrawn.
        renderer.mesh->SetTriangles({0, 1, 2, 2, 1, 3});
        renderer.sharedMaterials = {&NewMaterial(std::move(shader), colour)};
        return renderer;
    }

    // The origin lies at pixel (50, 50) and y grows upwards, so (0.5, 3) reads pixel (55, 80).
    // Coordinates must stay below 5, which would already give pixel 100, outside the picture.
    static Colour SeenAt(float x, float y) { return TakeScreenshot()->GetPixel(int(50 + x * 10), int(50 + y * 10)); }

    Camera& camera = AddCamera();
};

TEST_F(ShotTest, NearSurfacesHideFarOnesAndBacksAreNotDrawn) {
    // Its origin is the farther one, so only the depth of each pixel can put its near half in front.
    AddSquare({0, 0, 0.1f}, Colour::red).GetSceneObject().SetAngles({0, 45, 0});
    AddSquare({0, 0, 0}, Colour::green);
    AddSquare({3, 0, 0}, Colour::blue).GetSceneObject().SetAngles({0, 180, 0});
    // A negative scale reverses the winding of the triangles, yet unlike the half turn above it
    // must not make the square vanish.
    AddSquare({-3, 3, 0}, Colour::blue).GetSceneObject().SetLocalScale({-1, 1, 1});
    // At x = 0.5 the turned square lies at z = 0.1 - 0.5 = -0.4, before the green one; at x = -0.5
    // it lies at 0.6, behind it.
    EXPECT_EQ(SeenAt(0.5f, 0), Colour::red);
    EXPECT_EQ(SeenAt(-0.5f, 0), Colour::green);
    EXPECT_EQ(SeenAt(3, 0), Colour::black);
    EXPECT_EQ(SeenAt(-3, 3), Colour::blue);
}

TEST_F(ShotTest, TheShaderNameTellsHowASurfaceMixes) {
    Material& material = *AddSquare({0, 0, 0}, {1, 0, 0, 0.2f}).sharedMaterials[0];
    AddSquare({0, 0, 1}, Colour::blue);
    // Red with an opacity of 0.2 lies before blue. Opaque ignores the opacity; alpha gives 0.2 ×
    // 255 = 51 (33) of red and leaves 204 (CC) of blue; additive adds the same red and keeps all
    // the blue; a hidden surface leaves the blue alone.
    const std::pair<std::string, std::string> cases[] = {{"Unlit/Texture", "FF0000FF"},
                                                         {"Unlit/Transparent Colored", "3300CCFF"},
                                                         {"Particles/Additive", "3300FFFF"},
                                                         {"HideColor", "0000FFFF"}};
    for (const auto& [shader, expected] : cases) {
        material.shaderName = shader;
        EXPECT_EQ(SeenAt(0, 0).ToHex(), expected) << shader;
    }
    // "Stone" is found before "Character" and "Unlit", so this surface is lit and grey: its red
    // spreads evenly over the channels instead of leaving blue at 0.
    material.shaderName = "Unlit/Character Stone";
    EXPECT_NEAR(SeenAt(0, 0).r, SeenAt(0, 0).b, 0.03f);
    EXPECT_GT(SeenAt(0, 0).r, 0.1f);
}

TEST_F(ShotTest, LightsBrightenWhatFacesThem) {
    AddSquare({0, 0, 0}, Colour::white, "Diffuse");
    auto& light = SceneObject::Create("sun").Add<Light>();
    const float facing = SeenAt(0, 0).r;
    // Now the light comes from behind the square. What remains must still be over 0.3, so unlit
    // sides don't turn black.
    light.GetSceneObject().SetAngles({0, 180, 0});
    EXPECT_GT(facing, SeenAt(0, 0).r + 0.3f);
    EXPECT_GT(SeenAt(0, 0).r, 0.3f);
}

TEST_F(ShotTest, LaterCamerasDrawTheirLayersOverEarlierOnes) {
    AddSquare({0, 0, 0}, Colour::red);
    AddSquare({1, 0, 5}, Colour::green).GetSceneObject().SetLayer(4);
    camera.cullingMask = 1;
    EXPECT_EQ(SeenAt(1.5f, 0), Colour::black);

    Camera& later = AddCamera();
    later.depth = 1;
    later.cullingMask = 1 << 4;
    later.clearMode = ClearMode::Nothing;
    // Both squares cover this point and the green one is five units farther away, so it wins only
    // because the later camera ignores the depths of the earlier one.
    EXPECT_EQ(SeenAt(0.5f, 0), Colour::green);
    EXPECT_EQ(SeenAt(-0.5f, 0), Colour::red);
    later.clearMode = ClearMode::Colour;
    EXPECT_EQ(SeenAt(-0.5f, 0), Colour::black);
}

TEST_F(ShotTest, ATargetKeepsItsMomentAndStartsNoDriverUntilItIsRead) {
    SceneObject& square = AddSquare({0, 3, 0}, Colour::red).GetSceneObject();
    camera.target = &NewAsset<RenderTexture>("target", 20, 20);
    camera.background = Colour::clear;
    RunFrames(2);
    // From here on neither the camera nor the square can add to the target, so the reads below
    // must show the earlier frames.
    camera.SetEnabled(false);
    square.SetActive(false);
    RunFrames(1);
    RenderTexture smaller(10, 10);
    smaller.Draw(*camera.target);
    // Has to come before the first GetPixel(), because reading is what starts the driver.
    EXPECT_EQ(eglGetCurrentContext(), EGL_NO_CONTEXT);

    // Twenty pixels for ten units make two for each, so y = 3 is row 10 + 6 = 16; in the smaller
    // texture it is row 5 + 3 = 8.
    EXPECT_EQ(camera.target->GetPixel(10, 16), Colour::red);
    EXPECT_EQ(camera.target->GetPixel(10, 4), Colour::clear);
    EXPECT_EQ(smaller.GetPixel(5, 8), Colour::red);
}

TEST_F(ShotTest, EditedMeshesShowAtOnceAndBrokenOnesAreLeftOut) {
    Mesh& mesh = *AddSquare({0, 0, 0}, Colour::white).mesh;
    EXPECT_EQ(SeenAt(0, 0), Colour::white);
    mesh.colours.assign(4, Colour::cyan);
    EXPECT_EQ(SeenAt(0, 0), Colour::cyan);
    // An index far beyond the four vertices. The whole mesh must be skipped, not just the triangle
    // that uses it.
    mesh.subMeshes[0].back() = 1 << 30;
    EXPECT_EQ(SeenAt(0, 0), Colour::black);
}

TEST_F(ShotTest, FiguresFollowTheirBonesAndTakeTints) {
    SceneObject& figure = Clone(*LoadAsset<SceneObject>("StandIns/Figures/Miner1"));
    figure.SetAngles({0, 180, 0});
    figure.SetLocalScale(Vec3(3));
    figure.SetPosition({0, -4, 0});
    // Surface::Of() reads the tints only for the shader "Sculpted". Blue is opaque, so it replaces
    // the vertex colour entirely and no red is left.
    for (auto* part : figure.GetAllBelow<SkinnedMeshRenderer>()) part->GetMaterial()->Set("_Tint1", Colour::blue);
    const Colour face = SeenAt(0, -0.2f);
    EXPECT_GT(face.b, 0.5f);
    EXPECT_EQ(face.r, 0);

    figure.Get<Animator>()->Play("Base Layer.Death");
    // One and a half seconds of the animation, enough for the bones to carry the body away from
    // the point.
    RunFrames(15);
    EXPECT_EQ(SeenAt(0, -0.2f), Colour::black);
}

TEST_F(ShotTest, AnOutlineShowsAroundTheShapeOnly) {
    Sculptor sculptor;
    sculptor.Box(Vec3(0), Vec3(2), Colour::red);
    MeshRenderer& box = AddSquare({0, 0, 0}, Colour::white);
    box.mesh = &sculptor.Finish("box");
    Material& line = NewMaterial("Outline", Colour::white);
    line.Set("_OutlineColor", Colour::blue);
    line.Set("_Outline", 1.0f);
    // Surface::Of() hides a material with this shader name, so it doesn't paint over the box, and
    // only the rim around it turns blue.
    box.sharedMaterials.emplace_back(&line);
    EXPECT_EQ(SeenAt(0, 0), Colour::red);
    EXPECT_EQ(SeenAt(1.3f, 0), Colour::blue);
    EXPECT_EQ(SeenAt(2, 0), Colour::black);
}

TEST_F(ShotTest, AFigureBelowAScreenShowsOnlyInItsCamerasTexture) {
    auto& portrait = AddWidget<TextureWidget>("portrait", {0, 400}, {400, 400});
    auto& booth = SceneObject::Create("booth", &root);
    Camera& own = AddCamera(&booth);
    own.orthographicSize = 1;
    own.target = &NewAsset<RenderTexture>("portrait", 16, 16);
    portrait.SetTexture(own.target.Get());
    AddSquare({0, 0, 0}, Colour::green).GetSceneObject().SetParent(&booth);
    RunFrames(1);
    EXPECT_EQ(SeenAt(0, 3), Colour::green);
    // The fixture's camera must not draw the square itself, since it belongs to a screen's tree.
    EXPECT_EQ(SeenAt(0, 0), Colour::black);
}

TEST_F(ShotTest, RenderersOfAScreenLieAmongItsPanels) {
    Texture white(1, 1);
    white.Fill(Colour::white);
    AddWidget<TextureWidget>("page", {0, 0}, {400, 400}).SetTexture(&white);
    root.Get<Panel>()->sortingOrder = 5;
    MeshRenderer& glow = AddSquare({0, 0, 0}, Colour::red, "Particles");
    glow.GetSceneObject().SetParent(&root);
    EXPECT_EQ(SeenAt(0, 0), Colour::white);
    // Outside the page. A square two units wide wouldn't reach this far for the camera, but below
    // the root it is drawn in the screen's own scale.
    EXPECT_EQ(SeenAt(4, 4), Colour::red);
    glow.sortingOrder = 6;
    EXPECT_EQ(SeenAt(0, 0), Colour::red);
}

TEST_F(ShotTest, ParticlesTrailsAndProjectorsAreSeenFromAbove) {
    camera.GetSceneObject().SetPosition({0, 10, 0});
    // Looking straight down, the camera has z pointing up in the picture, so the second number
    // given to SeenAt() is now z.
    camera.GetSceneObject().SetAngles({90, 0, 0});
    auto& sparks = SceneObject::Create("sparks").Add<ParticleSystem>();
    sparks.GetSceneObject().SetPosition({-3, 0, 3});
    sparks.startSpeed = 0;
    sparks.startColour = Colour::red;

    auto& ring = SceneObject::Create("ring").Add<Projector>();
    ring.GetSceneObject().SetPosition({3, 2, 3});
    ring.GetSceneObject().SetAngles({90, 0, 0});
    Texture white(1, 1);
    white.Fill(Colour::white);
    ring.material = &NewMaterial("Projector", Colour::green);
    ring.material->SetMainTexture(&white);

    auto& trail = SceneObject::Create("comet").Add<Trail>();
    trail.colour = Colour::blue;
    trail.width = 1;
    // Each frame lets the trail take in another place. The look at x = -1 falls between the first
    // two, which the comet has already left.
    for (const float x : {-2, 0, 2}) {
        trail.GetSceneObject().SetPosition({x, 0, -3});
        RunFrames(1);
    }
    EXPECT_GT(SeenAt(-3, 3).r, 0.9f);
    EXPECT_EQ(SeenAt(3.5f, 3), Colour::green);
    EXPECT_EQ(SeenAt(4.2f, 3), Colour::black);
    EXPECT_GT(SeenAt(-1, -3).b, 0.9f);
}

}  // namespace
}  // namespace engine
