/*
 * Checks that an overlay comes when PostFXInit asks for the fake vignette and goes with the object
 * that asked.
 */
#include "engine/scene/World.h"
#include "render/post/PostFXInit.h"
#include "render/settings/PostfxFakeRendersetting.h"
#include "shell/performance/PerformanceManager.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using FakeVignetteTest = GameTest;

TEST_F(FakeVignetteTest, TheOverlayStaysAsLongAsTheSceneThatWantsIt) {
    PerformanceManager::Instance().PerformanceInfo.Environments[0].postFX = {ePOSTFX::FakeVignette};
    PerformanceManager::Instance().UseScene("CityView");
    const auto overlays = [] { return World::Get().GetAll<PostfxFakeRendersetting>(Search::All); };
    SceneObject& level = SceneObject::Create("level");
    auto& effects = level.Add<PostFXInit>();
    effects.fxs = ePOSTFX::FakeVignette;
    effects.ShowFakefx();
    // The overlay may take some frames to come. The five frames after that give a second one time
    // to show up.
    RunFramesUntil([&] { return !overlays().empty(); });
    RunFrames(5);
    ASSERT_EQ(overlays().size(), 1u);
    EXPECT_TRUE(overlays()[0]->m_Tex->GetTexture());
    // No frame runs before the next check, so the overlay has to go at once.
    level.SetActive(false);
    EXPECT_TRUE(overlays().empty());
}

}  // namespace
}  // namespace game
