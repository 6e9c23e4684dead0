/*
 * Checks the player camera, cinematics and the city camera by running frames in small scenes and
 * comparing where the eye ends up. The fixtures build on each other: the first adds the packaged
 * assets, the next a hero and a camera that follows it, and the cinematic one adds two way points
 * and a string that records the events in order.
 */
#include "characters/cameras/CityCamera.h"
#include "characters/cameras/GlobalCameraData.h"
#include "characters/cameras/PlayerCameraComponent.h"
#include "characters/cinematics/Cinematic.h"
#include "characters/looks/DynamicVisibilityComponent.h"
#include "characters/props/MeshClick.h"
#include "engine/assets/Resources.h"
#include "engine/device/Folders.h"
#include "engine/testing/SceneTest.h"
#include "shell/events/EventManager.h"
#include "shell/events/TouchEvents.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using namespace testing;

// The tolerance of 0.02 absorbs the rounding of the expected values, which are mostly given to two
// or three decimals.
MATCHER_P(IsAt, place, "is at " + ToText(place)) {
    *result_listener << ToText(arg);
    return glm::distance(arg, place) < 0.02f;
}

SceneObject& AddObject(const Vec3& position, SceneObject* parent = nullptr) {
    auto& object = SceneObject::Create("object", parent);
    object.SetPosition(position);
    return object;
}

template <class T>
T& AddMainCamera(SceneObject& eye) {
    eye.SetTag("MainCamera");
    eye.Add<Camera>();
    return eye.Add<T>();
}

/// From the target to the game camera, with the default tuning and fully zoomed out.
const Vec3 kFarOffset(12.41, 17.6, -14.78);

struct CameraTest : SceneTest {
    CameraTest() { AddAssetFolder(GetFolders().packaged); }
};

struct PlayerCameraTest : CameraTest {
    PlayerCameraTest() {
        camera.SetTargetNormal(&hero);
        // One frame puts the eye at its place, so that the tests start from kFarOffset.
        RunFrames(1);
    }

    // Members are initialised in the order of their declaration and before the constructor's body:
    // the camera needs the eye, and the body needs the camera and the hero.
    SceneObject& hero = AddObject(Vec3(0));
    SceneObject& eye = AddObject(Vec3(0));
    PlayerCameraComponent& camera = AddMainCamera<PlayerCameraComponent>(eye);
};

TEST_F(PlayerCameraTest, FollowsTheHeroAndANewTarget) {
    // On the ground, kFarOffset is 19.3 long and points to 140 degrees. The eye looks back along
    // it, hence the yaw of 140 + 180 = 320.
    EXPECT_THAT(eye.GetPosition(), IsAt(kFarOffset));
    EXPECT_THAT(eye.GetAngles(), IsAt(Vec3(42.9, 320, 0)));
    hero.SetPosition({10, 0, 0});
    // The camera covers 8 times the remaining way per second, so a sixteenth of a second covers
    // half of it: 5 of 10.
    RunFrames(1, 1.f / 16);
    EXPECT_THAT(eye.GetPosition(), IsAt(kFarOffset + Vec3(5, 0, 0)));

    camera.SetTargetNormal(&AddObject({0, 0, 20}));
    RunFrames(10);
    EXPECT_THAT(eye.GetPosition(), IsAt(kFarOffset + Vec3(0, 0, 20)));

    camera.TargetLeft = &AddObject({1, 0, 0});
    camera.SetViewMode(PlayerCameraComponent::eViewMode::Left);
    RunFrames(20);
    // 3.857 and -4.596 are 6 times the sine and cosine of 140 degrees, so this view keeps the
    // default direction but comes closer.
    EXPECT_THAT(eye.GetPosition(), IsAt(Vec3(1 + 3.857, 6, 21 - 4.596)));
}

TEST_F(PlayerCameraTest, PinchesZoomUnlessTheFingersStartOnOneSpot) {
    const auto pinch = [](float startSpan, float span) {
        EventManager::Raise(TwoFingerTouchStartEvent(Vec3(0), Vec3(startSpan, 0, 0)));
        EventManager::Raise(TwoFingerTouchUpdateEvent(Vec3(0), Vec3(span, 0, 0)));
    };
    camera.SetZoomDistance(0.3f);
    // Fingers that start on one spot give no span to compare with, so neither the zoom nor the
    // remembered value may change.
    pinch(0, 50);
    EXPECT_EQ(camera.GetZoomDistance(), 0.3f);
    EXPECT_EQ(CameraBase::zoomDistanceMemory(), std::nullopt);
    // Halving the span zooms out by 0.25, from 0.3 to 0.55; a zoom of 1 is the farthest.
    pinch(100, 50);
    EXPECT_FLOAT_EQ(camera.GetZoomDistance(), 0.55f);
    // A visit to another view mode must not lose the zoom.
    camera.SetViewMode(PlayerCameraComponent::eViewMode::Right);
    camera.SetViewMode(PlayerCameraComponent::eViewMode::Normal);
    EXPECT_FLOAT_EQ(camera.GetZoomDistance(), 0.55f);
}

TEST_F(PlayerCameraTest, BlendsIntoAFramingHoldsItAndDropsTheOlderOne) {
    auto& lerp = CameraLerp::Create();
    lerp.dialogueCameraLerpTime = 1;
    lerp.hangonTime = 0.5f;
    GameCameraParams* params = GlobalCameraData::Instance()->FindGameCameraParamsByName("NpcDialogueData");
    ASSERT_NE(params, nullptr);
    auto& npc = AddObject({5, 0, 0});
    camera.EnterInteractionCamera({&npc}, params, &lerp);
    // The targets and the parameters equal those of the newest behaviour, so the stack keeps two
    // entries: the normal view at index 0 and this framing at index 1.
    camera.EnterInteractionCamera({&npc}, params, nullptr);
    EXPECT_EQ(camera.GetNewestRunningBehaviorIndex(), 1) << "the same framing isn't added twice";
    const Vec3 goal = camera.GetNewestGameCameraBehaviorTransform()->position;
    EXPECT_NEAR(glm::distance(goal, npc.GetPosition()), params->distance, 0.01);

    // Two steps make 0.5 of the blend's 1 second, and the easing is halfway there.
    RunFrames(2, 0.25f);
    EXPECT_THAT(eye.GetPosition(), IsAt((kFarOffset + goal) / 2.f));
    // At 1.25 seconds the blend is complete, but the hold lasts until 1.5, so the older behaviour
    // is still there. The next two steps reach 1.75, and it is gone.
    RunFrames(3, 0.25f);
    EXPECT_THAT(eye.GetPosition(), IsAt(goal));
    EXPECT_TRUE(camera.IsCameraTransitioning());
    RunFrames(2, 0.25f);
    EXPECT_FALSE(camera.IsCameraTransitioning());
}

TEST_F(PlayerCameraTest, FadesWhatStandsBeforeTheHeroButNotBehind) {
    const auto addTree = [](const Vec3& position) -> Renderer& {
        auto& tree = AddObject(position);
        tree.Add<BoxCollider>();
        auto& renderer = tree.Add<MeshRenderer>();
        // Each tree needs a material of its own, because the opacity is read from the material's
        // colour.
        renderer.sharedMaterials = {&NewAsset<Material>("bark")};
        tree.Add<DynamicVisibilityComponent>();
        return renderer;
    };
    const auto opacityOf = [](Renderer& tree) { return tree.sharedMaterials[0]->GetColour().a; };
    hero.SetLayer(FindLayer("Player"));
    hero.Add<CapsuleCollider>();
    // The camera stands at kFarOffset from the hero, so a factor of 0.3 puts a tree on the line of
    // sight and -0.3 puts one on the hero's far side.
    Renderer& before = addTree(kFarOffset * 0.3f);
    Renderer& behind = addTree(kFarOffset * -0.3f);
    RunFrames(10);
    EXPECT_LT(opacityOf(before), 0.5);
    EXPECT_EQ(opacityOf(behind), 1);
    // The line of sight moves away with the hero, and the tree has to become fully opaque again.
    hero.SetPosition({30, 0, 30});
    RunFrames(15);
    EXPECT_EQ(opacityOf(before), 1);
}

struct CinematicTest : PlayerCameraTest {
    CinematicTest() {
        // Fields that aren't named keep their defaults. The second point blends in from 3 to 3.5
        // seconds, which makes 3.25 its middle.
        cinematic.cameraWayPoints = {{.wayPointObject = &AddObject({0, 5, 0}), .holdTime = 2},
                                     {.wayPointObject = &AddObject({10, 5, 0}), .lerpInTime = 0.5f, .lerpOutTime = 3}};
        EventManager::AddListener<CinematicEvent>(
            [this](auto& event) { heard += event.type == CinematicEvent::eType::starting ? "start " : "end "; });
        Cinematic::AddProgressPointCallback([this] { heard += "progress "; });
    }

    // For a paused cinematic: the two frames let the eye reach the place for that time without
    // moving the cinematic on.
    Vec3 PlaceAt(float time) {
        Cinematic::SearchActiveCinematic(time);
        RunFrames(2);
        return eye.GetPosition();
    }

    Cinematic& cinematic = AddObject(Vec3(0)).Add<Cinematic>();
    std::string heard;
};

TEST_F(CinematicTest, FliesThroughItsWayPointsAndHandsTheCameraBack) {
    ASSERT_TRUE(Cinematic::Play(&cinematic));
    Cinematic::PauseActiveCinematic();
    EXPECT_THAT(PlaceAt(0.5f), IsAt((kFarOffset + Vec3(0, 5, 0)) / 2.f));
    EXPECT_THAT(PlaceAt(2), IsAt(Vec3(0, 5, 0)));
    EXPECT_THAT(PlaceAt(3.25f), IsAt(Vec3(5, 5, 0)));
    EXPECT_THAT(PlaceAt(7), IsAt(Vec3(5, 5, 0))) << "a seek beyond the end is ignored";
    // While paused, even 100 frames must not use up time. Afterwards it still runs for 32 frames
    // and ends within the next two.
    RunFrames(100);
    Cinematic::UnpauseActiveCinematic();
    RunFrames(32);
    EXPECT_EQ(heard, "start ");
    RunFrames(2);
    EXPECT_EQ(heard, "start end progress ");
    EXPECT_THAT(eye.GetPosition(), IsAt(kFarOffset));
}

TEST_F(CinematicTest, ReplacesAnotherAndMayLeaveAStillCamera) {
    auto& second = AddObject(Vec3(0)).Add<Cinematic>();
    // The way point is relative to the object given to Play: (0, 2, 0) with an object at (7, 0, 0)
    // gives the expected (7, 2, 0).
    second.cameraSpace = Cinematic::Space::objectPositionSpace;
    second.cameraWayPoints = {{.wayPointObject = &AddObject({0, 2, 0}, &second.GetSceneObject()), .holdTime = 9}};
    second.switches.SetTransitionToStillCameraRequired(true);
    Cinematic::Play(&cinematic);
    // Runs while the second cinematic replaces the first, and checks that a start from within the
    // progress callback is refused.
    const Delegate<void()> nestedStart = [&] { EXPECT_FALSE(Cinematic::Play(&cinematic)); };
    Cinematic::AddProgressPointCallback(nestedStart);
    Cinematic::Play(&second, &AddObject({7, 0, 0}));
    Cinematic::RemoveProgressPointCallback(nestedStart);
    // The first cinematic ends and reports its progress before the second one starts.
    EXPECT_EQ(heard, "start end progress start ");

    RunFrames(20);
    // Disabling the component ends the cinematic. As a still camera is required, the eye stays at
    // the way point instead of going back to the hero.
    second.SetEnabled(false);
    RunFrames(5);
    EXPECT_THAT(eye.GetPosition(), IsAt(Vec3(7, 2, 0)));
}

TEST_F(CinematicTest, ARefusedStartDoesNotBlockLaterOnes) {
    DestroyNow(&camera);
    EXPECT_FALSE(Cinematic::Play(&cinematic));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no CameraBase")));
    EXPECT_FALSE(Cinematic::IsCinematicActive());
    // A new camera component on the same eye is enough for the same cinematic to start, so the
    // refusal left nothing behind.
    eye.Add<PlayerCameraComponent>();
    EXPECT_TRUE(Cinematic::Play(&cinematic));
}

struct SkipButtonTest : GameTest {};

TEST_F(SkipButtonTest, EndsTheCinematic) {
    AddMainCamera<CameraBase>(AddObject(Vec3(0)));
    auto& cinematic = AddObject(Vec3(0)).Add<Cinematic>();
    // The long hold keeps the cinematic running past the 10 frames, so that it is the click that
    // ends it.
    cinematic.cameraWayPoints = {{.holdTime = 100}};
    cinematic.switches.ShowSkipButton = true;
    Cinematic::Play(&cinematic);
    RunFrames(10);
    user.Click("OnSkipClick");
    EXPECT_FALSE(Cinematic::IsCinematicActive());
    EXPECT_EQ(SceneObject::FindInScene("OnSkipClick"), nullptr);
}

TEST_F(CameraTest, TheCityCameraPansClicksAndVisitsABuilding) {
    using enum CityCamera::MotionState;
    auto& eye = AddObject({0, 10, 0});
    // The eye looks straight down from a height of 10.
    eye.SetAngles({90, 0, 0});
    auto& camera = AddMainCamera<CityCamera>(eye);
    // A corner and a size: local x and z may each go from -1 to 1.
    camera.cameraRect = {-1, -1, 2, 2};
    auto& house = AddObject({0, 0, 1});
    house.Add<BoxCollider>();
    int clicks = 0;
    house.Add<MeshClick>().delegate.Add([&] { ++clicks; });
    // Multiplying by (1, 1, 0) drops the depth and leaves the pixels.
    const auto onScreen = [&](const Vec3& point) { return eye.Get<Camera>()->WorldToScreen(point) * Vec3(1, 1, 0); };
    RunFrames(1);

    EventManager::Raise(TouchStartEvent(onScreen({0, 0, 0})));
    // The finger drags the ground by (0.5, -3), so the camera moves by (-0.5, 3), and the limit
    // cuts z to 1.
    EventManager::Raise(TouchUpdateEvent(onScreen({0.5, 0, -3})));
    RunFrames(2);
    EXPECT_THAT(eye.GetPosition(), IsAt(Vec3(-0.5, 10, 1))) << "the ground follows the finger up to the edge";
    // The first tap misses the house and the second hits it, which makes one click.
    EventManager::Raise(TapEvent(onScreen({2, 0, 1})));
    EventManager::Raise(TapEvent(onScreen({0, 0, 1})));
    EXPECT_EQ(clicks, 1);

    auto& door = AddObject({3, 0, 0}, &house);
    // Ignored, since there is no building to come back from.
    camera.EnterDefaultCameraMotion();
    EXPECT_EQ(camera.GetMotionState(), Idle);
    camera.EnterBuildingCameraMotion(&door);
    RunFrames(10);
    EXPECT_EQ(camera.GetMotionState(), HangOn);
    EXPECT_NEAR(glm::distance(eye.GetPosition(), door.GetPosition()), 12, 0.01);
    camera.EnterDefaultCameraMotion();
    RunFrames(10);
    EXPECT_EQ(camera.GetMotionState(), Idle);
    EXPECT_THAT(eye.GetPosition(), IsAt(Vec3(-0.5, 10, 1)));
    // The direction is compared instead of the angles, because yaw and roll can't be told apart
    // when looking straight down.
    EXPECT_THAT(eye.GetRotation() * worldForward, IsAt(Vec3(0, -1, 0)));
}

}  // namespace
}  // namespace game
