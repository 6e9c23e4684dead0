/*
 * Runs the effect components frame by frame in a small UI scene and checks where they end up. The
 * cases cover the edges that are easy to break: the limit of a drift, a fade restarted halfway,
 * and a burst started during another.
 */
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/testing/UITest.h"
#include "engine/ui/widgets/Widget.h"
#include "ui/common/effects/FloatingItemController.h"
#include "ui/common/effects/ParticleBurstController.h"
#include "ui/common/effects/ShowAnimations.h"

namespace game {
namespace {

using CommonEffectsTest = UITest;

TEST_F(CommonEffectsTest, ADriftingItemStaysNearItsPlace) {
    SceneObject& item = AddWidget("item", {50, 20}).GetSceneObject();
    FloatingItemController::StartFloating(&item);
    float farthest = 0;
    for (int i = 0; i < 600; ++i) {
        RunFrames(1);
        const Vec3 offset = glm::abs(item.GetLocalPosition() - Vec3(50, 20, 0));
        farthest = std::max({farthest, offset.x, offset.y});
    }
    // An offset past the radius is set back to it, so the farthest reading is the radius itself.
    EXPECT_NEAR(farthest, 7, 0.001);
    // The root is passed instead of the item, so the controller has to be found below it.
    FloatingItemController::StopFloating(&root, true);
    RunFrames(1);
    EXPECT_EQ(item.GetLocalPosition(), Vec3(0));
}

TEST_F(CommonEffectsTest, AnInterruptedFadeStillReachesTheFullAlpha) {
    Widget& widget = AddWidget("panel");
    widget.SetAlpha(0.5f);
    widget.GetSceneObject().Add<FadeInUIWidgetController>();
    RunFrames(2, 0.05f);
    EXPECT_LT(widget.GetAlpha(), 0.3f);
    root.SetActive(false);
    root.SetActive(true);
    // Ten frames of 0.05 s outlast the whole 0.3 s fade.
    RunFrames(10, 0.05f);
    EXPECT_FLOAT_EQ(widget.GetAlpha(), 0.5f);
}

TEST_F(CommonEffectsTest, OverlappingBurstsEndAtTheNormalRate) {
    auto& particles = root.Add<ParticleSystem>();
    root.Add<ParticleBurstController>().burstParticleInfos = {{&particles, 300}};
    bool hasEnded = false;
    ParticleBurstController::Burst(root, 1);
    // Had this burst saved 300 as the normal rate, the last check would fail.
    ParticleBurstController::Burst(root, [&](SceneObject&) { hasEnded = true; }, 0.2f, false);
    EXPECT_EQ(particles.emissionRate, 300);
    user.WaitUntil([&] { return hasEnded; });
    EXPECT_EQ(particles.emissionRate, 10);
}

}  // namespace
}  // namespace game
