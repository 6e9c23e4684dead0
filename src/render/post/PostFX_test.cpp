/*
 * Runs the post effects, the blur capture, the outlines and the planar reflection on a small scene
 * and checks which image passes they make. The fixture sets up one tagged camera and a listener
 * that notes each pass as its number and target width, so "3:256" is pass 3 drawn 256 wide. A test
 * sets up an effect, runs a frame and compares that list, often along with keywords and values
 * left on the composite material. The setting up has to come before the frame whose passes are
 * read.
 */
#include "engine/base/text/Numbers.h"
#include "engine/scene/Layers.h"
#include "engine/stage/looks/Rendering.h"
#include "engine/testing/SceneTest.h"
#include "render/post/GaussianBlurRT.h"
#include "render/post/OutlinePostEffectCmdBuffer.h"
#include "render/post/PostFXManager.h"
#include "render/settings/RenderGlobals.h"
#include "render/settings/RenderSettingsManager.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class PostFXTest : public SceneTest {
protected:
    PostFXTest() {
        eye.SetTag("MainCamera");
        // Members are initialised before this body runs, so the list that the listener appends to
        // already exists.
        ImagePass::Listeners().Add([this](const ImagePass& pass) {
            passes.push_back(ToText(pass.pass) + ":" + ToText(pass.destination.GetWidth()));
        });
    }

    /// The passes of the next frame, each as its number and the width that it draws.
    std::vector<std::string> PassesOfAFrame() {
        // Drops what earlier frames and the setting up have drawn, so that a test can call this
        // repeatedly.
        passes.clear();
        RunFrames(1);
        return passes;
    }

    SceneObject& eye = SceneObject::Create("eye");
    Camera& camera = eye.Add<Camera>();
    PostFXManager& post = PostFXManager::Instance();
    const Material& composite = post.GetCompositeMaterial();
    std::vector<std::string> passes;
};

TEST_F(PostFXTest, RunsTheChainOfItsQualityAndNothingWhenOff) {
    post.Init(&camera, ePOSTFX_QUALITY::Medium, {ePOSTFX::Bloom, ePOSTFX::Warp});
    EXPECT_THAT(PassesOfAFrame(), ElementsAre("3:256", "2:256", "0:720"));
    EXPECT_TRUE(composite.keywords.contains("QZG_POSTFX_COMPOSITE_WARP_ON"));
    EXPECT_EQ(camera.cullingMask & GetLayerMask({"Warp"}), 0u);

    post.Init(&camera, ePOSTFX_QUALITY::High, {ePOSTFX::Bloom});
    EXPECT_THAT(PassesOfAFrame(), ElementsAre("3:1024", "2:512", "2:256", "2:256", "2:256", "2:256", "0:720"));
    // A second Init without warp has to undo the first one: the keyword goes off and the extra
    // camera disappears.
    EXPECT_FALSE(composite.keywords.contains("QZG_POSTFX_COMPOSITE_WARP_ON"));
    EXPECT_FALSE(SceneObject::FindInScene("Warp Camera"));

    // A quality cast from 7 has to give no pass at all, although bloom is asked for.
    post.Init(&camera, ePOSTFX_QUALITY(7), {ePOSTFX::Bloom});
    EXPECT_THAT(PassesOfAFrame(), IsEmpty());
}

TEST_F(PostFXTest, KernelsSumToOneAlsoWithoutAnyBlur) {
    const Vec4 kernel = PostFXManager::GenerateGaussianBlurKernel(POSTFX_GUASSIAN_BLUR_MODE::TAP_3, 1);
    // The first number is the weight of the centre, the second that of the neighbour on either
    // side. With exp(-1/2) = 0.6065 the centre gets 1 / (1 + 2 * 0.6065) = 0.4519 and a neighbour
    // 0.6065 * 0.4519 = 0.2741, so the sum is 1 when the neighbour counts twice.
    EXPECT_LT(glm::distance(kernel, Vec4(0.4519f, 0.2741f, 0, 0)), 1e-4f);
    // A Gaussian of width 0 would divide by zero, so the whole weight has to fall on the centre.
    EXPECT_EQ(PostFXManager::GenerateGaussianBlurKernel(POSTFX_GUASSIAN_BLUR_MODE::TAP_7, 0), Vec4(1, 0, 0, 0));
}

TEST_F(PostFXTest, TheExposureFollowsThePictureAndOutlastsABlackOne) {
    post.Init(&camera, ePOSTFX_QUALITY::Medium, {ePOSTFX::Bloom, ePOSTFX::ToneMap});
    // This frame is drawn before the background changes, so the exposure below has to come from
    // adapting to a new picture.
    RunFrames(1);
    camera.background = {0.2f, 0.2f, 0.2f};
    RunFrames(1);
    EXPECT_NEAR(composite.Get<float>("_PostFXToneMapping"), 0.56f, 0.001f);
}

TEST_F(PostFXTest, TheRadialBlurNeedsATargetAndFadesWithTheOverride) {
    // Brings up the manager whose OnFrame passes the look's radial blur to the post effects. The
    // 2.09 expected below is RenderLook's default strength.
    RenderSettingsManager::Instance();
    post.Init(&camera, ePOSTFX_QUALITY::High, {ePOSTFX::RadialBlur});
    EXPECT_THAT(PassesOfAFrame(), ElementsAre("0:720"));

    SceneObject& victim = SceneObject::Create("victim");
    // Straight ahead of the camera, so it projects to the middle of the view, (0.5, 0.5).
    victim.SetPosition({0, 0, 5});
    post.SetRadialTarget(&camera, &victim);
    EXPECT_THAT(PassesOfAFrame(), ElementsAre("0:256", "0:720"));
    EXPECT_EQ(composite.Get<float>("_RadialSampleStrength"), 2.09f);
    EXPECT_EQ(composite.Get<Vec4>("_RadialCenter"), Vec4(0.5f, 0.5f, 0, 0));

    // The mix goes past 1 towards a distance of 0, so nothing positive is left of the look's 0.17,
    // and both the extra pass and the strength have to go.
    RenderGlobals::SetRadialBlur(1.7f, 0);
    EXPECT_THAT(PassesOfAFrame(), ElementsAre("0:720"));
    EXPECT_EQ(composite.Get<float>("_RadialSampleStrength"), 0);
}

TEST_F(PostFXTest, ACaptureComesOnceAndMayAskForTheNext) {
    SceneObject& prefab = SceneObject::CreateTemplate("blurring eye");
    prefab.Add<Camera>();
    auto& settings = prefab.Add<GaussianBlurRT>();
    settings.Mat = &MakeMaterial("Blur");
    settings.Size = 1.5f;
    // 720 / 4 is the width of 180 that the passes show.
    settings.Sample = 4;
    Clone(prefab);

    int height = 0;
    // The inner request is made while the outer one is being served. It has to be answered by the
    // end of the second frame, and the third must draw nothing because no request is left.
    GaussianBlurRT::Capture([&](RenderTexture&) {
        GaussianBlurRT::Capture([&](RenderTexture& picture) { height = picture.GetHeight(); });
    });
    EXPECT_THAT(PassesOfAFrame(), ElementsAre("0:180", "1:180", "0:180", "1:180"));
    EXPECT_EQ(settings.Mat->Get<float>("_blurSize"), 2.5f);
    RunFrames(1);
    EXPECT_EQ(height, 320);
    EXPECT_THAT(PassesOfAFrame(), IsEmpty());
}

TEST_F(PostFXTest, AnOutlineGoesOnWhenAnotherIsCleared) {
    SceneObject& hero = SceneObject::Create("hero");
    for (int i = 0; i < 2; ++i) {
        auto& outline = eye.Add<OutlinePostEffectCmdBuffer>();
        outline.shader = outline.outlineShader = "Outline";
        outline.iteration = 0;
        outline.RefreshTargetObject(&hero);
    }
    // Get returns a single component, so the other one keeps its target and has to go on drawing.
    eye.Get<OutlinePostEffectCmdBuffer>()->RefreshTargetObject(nullptr);
    EXPECT_THAT(PassesOfAFrame(), ElementsAre("0:360", "0:360", "1:360", "2:720"));
}

TEST_F(PostFXTest, TheReflectionCameraSeesTheMirroredSceneAboveTheGroundOnly) {
    auto& reflections = PlanarReflectionManager::Instance();
    eye.SetPosition({0, 3, -10});
    reflections.Init(1, 0);
    reflections.Render(&camera);
    EXPECT_THAT(passes, IsEmpty());

    reflections.Init(1, 1);
    reflections.Init(0, 1);
    reflections.Render(&camera);
    EXPECT_THAT(passes, ElementsAre("0:128", "1:128"));
    EXPECT_EQ(GetRendering().shaderValues.Get<Ref<Texture>>("_PlanarReflectionTex")->GetHeight(), 64);
    // Mirroring reverses the winding of triangles. If the flag stayed set after Render, whatever
    // is drawn next would show its back faces.
    EXPECT_FALSE(GetRendering().showsBacks);

    const Camera& mirror = *SceneObject::FindInScene("Mirror Reflection Camera")->Get<Camera>();
    EXPECT_EQ(mirror.cullingMask, 1 | GetLayerMask({"PlanarReflectionOnly"}));
    // The mirror plane lies at a height of 0.07: a point at 1.07 is reflected to 2 * 0.07 - 1.07 =
    // -0.93, and both cameras must see it at the same place.
    EXPECT_LT(glm::distance(mirror.WorldToViewport({1, 1.07f, 0}), camera.WorldToViewport({1, -0.93f, 0})), 1e-4f);
    const auto isCutOff = [&](float height) {
        const Vec4 projected = mirror.GetProjection() * mirror.GetWorldToCamera() * Vec4(0, height, 0, 1);
        // In clip space a point with z below -w lies in front of the near plane. That plane has to
        // run along the ground, so height 0 is cut off and 0.1 is kept.
        return projected.z < -projected.w;
    };
    EXPECT_TRUE(isCutOff(0));
    EXPECT_FALSE(isCutOff(0.1f));
}

}  // namespace
}  // namespace game
