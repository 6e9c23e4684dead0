/*
 * Checks how particles behave inside a panel: those borrowed from a pool through
 * ParticleSystemComponent and those copied through ParticleSystemUIComponent. The fixture builds
 * one panel and one short effect. Most tests hang a component below the panel, let frames run or
 * hide the panel, and then look at the effect's state, its sorting orders and whether it is still
 * there. The last two tests stand apart: one scales a particle system by hand, the other opens and
 * closes screens beside a camera.
 */
#include "engine/base/Describe.h"
#include "engine/device/ScreenSize.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/widgets/Panel.h"
#include "render/particles/PSPoolManager.h"
#include "ui/framework/stack/UIController.h"
#include "ui/framework/view3d/ParticleSystemComponent.h"
#include "ui/framework/view3d/ParticleSystemUIComponent.h"
#include "ui/framework/view3d/SetSortingOrder.h"
#include "ui/framework/view3d/UIFXCameraHelper.h"
#include "ui/framework/view3d/UIParticleSystemScale.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// A panel at sorting order 40, and an effect of a second with sparks below it, both at sorting order 3.
class PanelEffectTest : public ScreenTest {
protected:
    PanelEffectTest() {
        panel.sortingOrder = 40;
        for (ParticleSystem* system : {&glow, &sparks}) {
            system->loops = false;
            // Half a second of emission and half a second for the last particle to live make up
            // the one second.
            system->duration = system->startLifetime = 0.5f;
            system->GetSceneObject().GetOrAdd<ParticleRenderer>().sortingOrder = 3;
        }
        // The pool is given a single instance, so a later Play can only succeed when the effect
        // has really come back.
        PSPoolManager::Instance()->Register(glow.GetSceneObject(), 1, Persistence::Always);
    }

    /// With its settings made before it is created, as in a template.
    template <class T>
    T& Add(const std::function<void(T&)>& change) {
        SceneObject& object = SceneObject::Create("effect", &panel.GetSceneObject());
        // The object is inactive while change runs, because OnCreated and OnEnabled read
        // playOnAwake and playOnEnable. Set any later, those flags would come too late to start
        // anything.
        object.SetActive(false);
        T& component = object.Add<T>();
        component.sortingOrderOffset = 2;
        change(component);
        object.SetActive(true);
        return component;
    }
    static ParticleSystem* FindEffect(const Component& component) {
        // Take makes the effect a child of the component's object, so the first child is the one
        // that plays. A copy that is placed outside isn't found this way.
        const auto children = component.GetSceneObject().GetChildren();
        return children.empty() ? nullptr : children[0]->Get<ParticleSystem>();
    }
    static std::vector<int> GetOrders(const ParticleSystem& effect) {
        std::vector<int> orders;
        // Search::All takes in hidden renderers too, as their order must also be put back.
        for (auto* renderer : effect.GetSceneObject().GetAllBelow<ParticleRenderer>(Search::All))
            orders.push_back(renderer->sortingOrder);
        return orders;
    }

    // Members are made in the order of their declaration and before the constructor's body, which
    // uses all three. The sparks need the glow as their parent.
    Panel& panel = SceneObject::Create("panel", &ui.GetSceneObject()).Add<Panel>();
    ParticleSystem& glow = SceneObject::CreateTemplate("glow").Add<ParticleSystem>();
    ParticleSystem& sparks = SceneObject::Create("sparks", &glow.GetSceneObject()).Add<ParticleSystem>();
};

TEST_F(PanelEffectTest, ABorrowedEffectPlaysAboveItsPanelAndGoesBackAsItCame) {
    auto& component = Add<ParticleSystemComponent>([](auto& effect) {
        effect.fxName = "glow";
        effect.playOnAwake = true;
    });
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"by itself", [] { RunFrames(15); }},
        {"stopped", [&] { component.Stop(); }},
        {"stopped in a hidden screen",
         [&] {
             panel.GetSceneObject().SetActive(false);
             component.Stop();
             panel.GetSceneObject().SetActive(true);
         }},
        {"by itself, just when the screen is hidden",
         [&] {
             while (FindEffect(component)->IsPlaying()) RunFrames(1);
             // The loop leaves off when the effect is over but still a child of the component, so
             // here it is OnDisabled, not OnFrame, that has to give it back.
             panel.GetSceneObject().SetActive(false);
             panel.GetSceneObject().SetActive(true);
         }},
    };
    // The first pass finds the effect that playOnAwake has started. Each later pass relies on the
    // Play at the end of the one before.
    for (const auto& [way, end] : ends) {
        ParticleSystem* effect = FindEffect(component);
        ASSERT_TRUE(effect) << way;
        RunFrames(2);
        EXPECT_TRUE(effect->IsPlaying()) << way;
        // The panel's 40 and the offset of 2 give 42, for the glow and for the sparks.
        EXPECT_THAT(GetOrders(*effect), ElementsAre(42, 42)) << way;

        end();
        EXPECT_FALSE(FindEffect(component)) << way;
        // Checked before another frame runs: GiveBack itself must write the 3 back, as the pool
        // may lend the effect out at once.
        EXPECT_THAT(GetOrders(*effect), ElementsAre(3, 3)) << way;
        // The SetSortingOrder is looked for only after a frame, since Destroy needn't take effect
        // at once.
        RunFrames(1);
        EXPECT_FALSE(effect->GetSceneObject().Get<SetSortingOrder>()) << way;
        component.Play();
        EXPECT_EQ(FindEffect(component), effect) << way << ": it is the only one";
    }
}

TEST_F(PanelEffectTest, AnEffectRestsWhileItsScreenIsHidden) {
    auto& component = Add<ParticleSystemComponent>([](auto& effect) { effect.fxName = "glow"; });
    component.Play();
    RunFrames(2);
    panel.GetSceneObject().SetActive(false);
    // Twenty frames are more than the fifteen in which a visible effect ends, so one that still
    // plays afterwards has been paused and hasn't run on unseen.
    RunFrames(20);
    panel.GetSceneObject().SetActive(true);
    ASSERT_TRUE(FindEffect(component));
    EXPECT_TRUE(FindEffect(component)->IsPlaying());
    RunFrames(15);
    EXPECT_FALSE(FindEffect(component));
}

TEST_F(PanelEffectTest, AnEffectThatIsMissingIsLoggedAndStopStillEndsTheObject) {
    auto& borrowed = Add<ParticleSystemComponent>([](auto& effect) {
        effect.fxName = "smoke";
        effect.destroyOnStop = true;
    });
    auto& copied = Add<ParticleSystemUIComponent>([](auto& effect) { effect.destroyOnStop = true; });
    // Take returns null for both, so Play logs one error each and leaves before it sets an order.
    // With mFX still null, the Stop calls below have nothing to give back and only destroy the
    // objects.
    borrowed.Play();
    copied.Play();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("ParticleSystemComponent.Play: fx not found, smoke"),
                                          HasSubstr("ParticleSystemUIComponent.Play: fx is null")));
    EXPECT_FALSE(copied.IsPlaying());
    borrowed.Stop();
    copied.Stop();
    EXPECT_TRUE(panel.GetSceneObject().GetChildren().empty());
}

TEST_F(PanelEffectTest, ACopyIsPlacedForTheScreenAndEndsWithItsParticles) {
    // 2340 / 1080 * 0.5625 is 1.21875, the factor expected in the scales below.
    GetScreenSize() = {.width = 2340, .height = 1080};
    auto& component = Add<ParticleSystemUIComponent>([&](auto& effect) {
        effect.fx = &glow;
        effect.playOnStart = effect.destroyOnStop = effect.scaleByAspect = true;
        effect.position = {1, 2, 3};
        effect.scale = Vec3(2);
        effect.GetSceneObject().SetLayer(7);
    });
    RunFrames(1);
    const Ref copy = FindEffect(component);
    ASSERT_TRUE(copy);
    const SceneObject& object = copy->GetSceneObject();
    EXPECT_THAT(GetOrders(*copy), ElementsAre(42, 42));
    EXPECT_EQ(object.GetLocalPosition(), Vec3(1, 2, 3));
    // The copy's own scale of 2 is multiplied by the factor, which gives 2.4375. The sparks had a
    // local scale of 1, so theirs is the factor alone.
    EXPECT_EQ(object.GetLocalScale(), Vec3(2 * 1.21875f));
    EXPECT_EQ(object.GetChildren()[0]->GetLocalScale(), Vec3(1.21875f));
    EXPECT_EQ(object.GetChildren()[0]->GetLayer(), 7);

    // Play ends the old copy through End and not through Stop, so destroyOnStop doesn't take the
    // component's object along.
    component.Play();
    RunFrames(1);
    EXPECT_FALSE(copy);
    EXPECT_TRUE(component.IsPlaying()) << "to play it anew isn't to stop it";
    RunFrames(15);
    EXPECT_FALSE(FindEffect(component));
}

TEST_F(PanelEffectTest, ACopyOutsideStaysInTheWorldUntilItsComponentEnds) {
    // Set on the template before it is copied. OnFrame never ends a looping effect, so the copy
    // can only go with its component.
    glow.loops = true;
    auto& component = Add<ParticleSystemUIComponent>([&](auto& effect) {
        effect.fx = &glow;
        effect.isPlaceOutside = effect.playOnEnable = true;
        effect.GetSceneObject().SetPosition({5, 0, 0});
    });
    const Ref copy = SceneObject::FindInScene("/glow(Clone)");
    ASSERT_TRUE(copy);
    EXPECT_FALSE(copy->GetParent());
    EXPECT_TRUE(Approximately(copy->GetPosition(), {5, 0, 0}));
    EXPECT_EQ(copy->Get<ParticleRenderer>()->sortingOrder, 42);
    RunFrames(100);
    EXPECT_TRUE(copy) << "it loops";
    // The copy isn't below this object, so it goes only because OnDestroyed calls Stop, which
    // leads through End to GiveBack.
    Destroy(&component.GetSceneObject());
    RunFrames(2);
    EXPECT_FALSE(copy);
}

TEST_F(PanelEffectTest, OthersCanWaitForACopy) {
    auto& component = Add<ParticleSystemUIComponent>([&](auto& effect) { effect.fx = &glow; });
    const auto countFrames = [](const TaskHandle& task) {
        int frames = 0;
        // The limit of 100 keeps a task that never ends from hanging the test.
        for (; task.IsRunning() && frames < 100; ++frames) RunFrame(0.125f);
        return frames;
    };
    // In frames of 0.125 seconds, the full second takes 8. WaitDuration below adds 1.5 to the
    // duration of 0.5, and 2 seconds take 16. One frame either way is allowed for the start and
    // the end.
    EXPECT_NEAR(countFrames(component.Wait()), 8, 1) << "half a second of particles that live as long";
    EXPECT_NEAR(countFrames(component.WaitDuration(1.5f)), 16, 1);
}

TEST_F(PanelEffectTest, ParticlesKeepTheirSizeWhenTheUIIsScaled) {
    // The start size begins at 1 and is multiplied by the authored scale over the actual one.
    // Authored at 2, it becomes 1 * 2 / 1 = 2 at full scale, and then 2 * 1 / 0.5 = 4 at half.
    const struct {
        const char* rule;
        ParticleScaling scaling;
        float authored;
        float sizeAtOne;
        float sizeAtHalf;
    } cases[] = {
        {"scaled with the UI", ParticleScaling::Hierarchy, 1, 1, 2},
        {"made in a UI of twice the size", ParticleScaling::Hierarchy, 2, 2, 4},
        {"had only its own scale", ParticleScaling::Local, 1, 1, 2},
        {"nothing was authored", ParticleScaling::Hierarchy, 0, 1, 2},
        {"isn't scaled at all", ParticleScaling::Shape, 1, 1, 1},
    };
    for (const auto& [rule, scaling, authored, sizeAtOne, sizeAtHalf] : cases) {
        SceneObject& root = SceneObject::Create("root");
        auto& system = SceneObject::Create("system", &root).Add<ParticleSystem>();
        system.scaling = scaling;
        auto& keeper = root.Add<UIParticleSystemScale>();
        keeper.mPs = &system;
        keeper.mWorldScale = Vec3(authored);
        RunFrames(3);
        EXPECT_EQ(system.startSize, sizeAtOne) << rule;
        // The scale of 0 must leave everything as it was: there is nothing to divide by, and the
        // size at 0.5 has to follow from the scale before it.
        for (const float scale : {0.f, 0.5f}) {
            root.SetLocalScale(Vec3(scale));
            RunFrames(3);
        }
        EXPECT_EQ(system.startSize, sizeAtHalf) << rule;
        EXPECT_GT(system.GetTime(), 0.15f) << rule << ": it began anew once, not in each frame";
    }
}

// A class of its own, because the helper tells screens apart by their exact type and the other
// screen in the test is a plain UIController.
class RelicScreen : public UIController {
    DESCRIBE(RelicScreen, UIController)
};
DESCRIBE_MEMBERS(RelicScreen)

TEST_F(PanelEffectTest, AnEffectCameraMovesWhileItsKindOfScreenIsOpen) {
    const auto addScreen = [&](const char* name) -> RelicScreen& {
        SceneObject& object = SceneObject::Create(name, &ui.GetSceneObject());
        object.Add<Panel>();
        return object.Add<RelicScreen>();
    };
    RelicScreen& relic = addScreen("relic");
    RelicScreen& second = addScreen("second");
    auto& other = SceneObject::Create("other", &ui.GetSceneObject()).Add<UIController>();
    auto& camera = relic.GetSceneObject().Add<Camera>();
    auto& helper = relic.GetSceneObject().Add<UIFXCameraHelper>();
    helper.relicRevealCameraParams = {.size = 2, .localPosition = {0, 0, 9}};
    const Vec3 place = relic.GetSceneObject().GetLocalPosition();

    // Its type isn't that of the screen beside the helper, so the camera keeps its size of 5.
    other.Open();
    EXPECT_EQ(camera.orthographicSize, 5);
    relic.Open();
    // The camera has already been moved when this one opens. If its settings were remembered again
    // now, closing would bring back 2 and not 5.
    second.Open();
    EXPECT_EQ(camera.orthographicSize, 2);
    EXPECT_EQ(relic.GetSceneObject().GetLocalPosition(), Vec3(0, 0, 9));
    second.Close();
    relic.Close();
    EXPECT_EQ(camera.orthographicSize, 5);
    EXPECT_EQ(relic.GetSceneObject().GetLocalPosition(), place);

    // Default settings have a size of 0, with which OnEnstack doesn't move the camera.
    helper.relicRevealCameraParams = {};
    relic.Open();
    EXPECT_EQ(camera.orthographicSize, 5) << "nothing was authored";
}

}  // namespace
}  // namespace game
