/*
 * Checks the components that fit effects and pictures into the UI: their sorting order, render
 * queue, visibility, size and scrolling. The fixture builds a panel with two nested particle
 * effects that share one material, so a test can tell a change to one effect from a change to all.
 * Values set on a component are followed by a frame, in which it applies them.
 */
#include "ui/framework/view3d/EffectRenderers.h"

#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "engine/ui/widgets/UIRoot.h"
#include "ui/framework/view3d/FXScaleHelper.h"
#include "ui/framework/view3d/SetRenderQueue.h"
#include "ui/framework/view3d/SetSortingOrder.h"
#include "ui/framework/view3d/TextureMove.h"
#include "ui/framework/view3d/UILayeredFX.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

class EffectRenderersTest : public ScreenTest {
protected:
    Renderer& AddParticles(const char* name, SceneObject* parent) {
        SceneObject& object = SceneObject::Create(name, parent);
        object.Add<ParticleSystem>();
        auto& renderer = *object.Get<Renderer>();
        renderer.sortingOrder = 3;
        renderer.sharedMaterials = {&material};
        return renderer;
    }

    // The order of these members matters: AddParticles uses the material, and each object needs
    // its parent to exist.
    Material& material = NewAsset<Material>("fire");
    SceneObject& panel = SceneObject::Create("panel", &ui.GetSceneObject());
    Renderer& fire = AddParticles("fire", &panel);
    Renderer& sparks = AddParticles("sparks", &fire.GetSceneObject());
};

TEST_F(EffectRenderersTest, EffectsMoveToASortingOrderAndBack) {
    // Inactive particle systems are passed over, so sparks keeps its 3.
    sparks.GetSceneObject().SetActive(false);
    auto& order = fire.GetSceneObject().Add<SetSortingOrder>();
    EXPECT_EQ(order.OriginSortingOrder(), 3);
    order.SetLayer(42);
    EXPECT_EQ(fire.sortingOrder, 42);
    EXPECT_EQ(sparks.sortingOrder, 3) << "it isn't shown";

    // The field works at the next frame, while SetLayer above works at once. Neither changes the
    // remembered 3.
    order.SortingOrder = 7;
    RunFrames(1);
    EXPECT_EQ(fire.sortingOrder, 7);
    EXPECT_EQ(order.OriginSortingOrder(), 3);
}

TEST_F(EffectRenderersTest, EffectsGetARenderQueueOfTheirOwn) {
    // Taken before any material is copied, so that a copy left behind would show in the last
    // count.
    const size_t before = GetAllAssets().size();
    auto& queue = fire.GetSceneObject().Add<SetRenderQueue>();
    queue.renderQueue = 3100;
    RunFrames(1);
    queue.renderQueue = 3200;
    RunFrames(1);
    EXPECT_EQ(fire.GetMaterial()->renderQueue, 3200);
    EXPECT_EQ(sparks.GetMaterial()->renderQueue, 3200);
    EXPECT_EQ(material.renderQueue, 3000) << "others use it, too";

    Destroy(&panel);
    RunFrames(1);
    EXPECT_EQ(GetAllAssets().size(), before) << "the copies end with what they were made for";
}

TEST_F(EffectRenderersTest, EffectsAreHiddenWhileTheirScreenFades) {
    auto& rectangle = panel.Add<Panel>();
    SceneObject& effect = UIStack::AddVFX(panel, fire.GetSceneObject());
    RunFrames(1);
    // Even this close to 1 counts as fading; only the full alpha shows the effect again.
    rectangle.SetAlpha(0.999f);
    RunFrames(1);
    EXPECT_FALSE(effect.GetChildren()[0]->IsActive());
    rectangle.SetAlpha(1);
    RunFrames(1);
    EXPECT_TRUE(effect.GetChildren()[0]->IsActive());
}

TEST_F(EffectRenderersTest, AnEffectAtAWorldPositionIsDrawnWithTheScreensAndNotOnTheStage) {
    const SceneObject& effect = UIStack::AddVFXEX(fire.GetSceneObject(), {0.25f, 0.5f, 0});
    EXPECT_TRUE(effect.GetInParents<UIRoot>());
    EXPECT_NEAR(effect.GetPosition().y, 0.5f, 0.001f);
}

TEST_F(EffectRenderersTest, EffectsKeepTheSizeThatTheyWereMadeIn) {
    panel.SetLocalScale(Vec3(0.002f));
    // Below a parent scaled by 0.002 this would give 0.004, 0.006 and 0.008. The helper has to
    // undo both.
    fire.GetSceneObject().SetLocalScale({2, 3, 4});
    fire.GetSceneObject().Add<FXScaleHelper>();
    RunFrames(1);
    EXPECT_TRUE(Approximately(fire.GetSceneObject().GetScale(), Vec3(1)));
}

TEST_F(EffectRenderersTest, PicturesScrollRoundAndRound) {
    auto& picture = panel.Add<TextureWidget>();
    panel.Add<TextureMove>();
    picture.SetUVRect({0.98f, 0, 1, 0.5f});
    RunFrame(0.5f);
    // In half a second the picture moves by 0.025: 0.98 + 0.025 = 1.005, which wraps round to
    // 0.005.
    EXPECT_NEAR(picture.GetUVRect().x, 0.005f, 1e-5f);
    EXPECT_EQ(picture.GetUVRect().height, 0.5f);
}

}  // namespace
}  // namespace game
