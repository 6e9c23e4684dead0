#include "characters/input/ParallaxGyroMonitor.h"
#include "characters/input/SwipeDetection.h"
#include "characters/input/TouchController.h"
#include "characters/input/TouchLogic.h"
#include "engine/device/Phone.h"
#include "engine/testing/SceneTest.h"
#include "shell/events/EventManager.h"
#include "shell/events/TouchEvents.h"
#include "shell/settings/UserData.h"

namespace game {
namespace {

using namespace testing;

struct TouchInputTest : SceneTest {
    /// A frame for the press, for each place and for the release.
    static void Stroke(const std::vector<Vec2>& places) {
        GetInput().PressFinger(0, {100, 100});
        RunFrames(1);
        for (const Vec2& offset : places) {
            if (offset != Vec2(0)) GetInput().Move(0, Vec2(100) + offset);
            RunFrames(1);
        }
        GetInput().Release(0);
        RunFrames(2);
    }
};

TEST_F(TouchInputTest, OnlyAFingerThatRestedTaps) {
    SceneObject::Create("logic").Add<TouchLogic>();
    const auto& first = SceneObject::Create("touches").Add<TouchController>();
    SceneObject::Create("second").Add<TouchController>();
    EXPECT_THAT(TakeErrors(), ElementsAre(StartsWith("Only one TouchController")));
    std::string heard;
    EventManager::AddListener<TouchStartEvent>([&](auto&) { heard += "start "; });
    EventManager::AddListener<TouchUpdateEvent>([&](auto&) { heard += "update "; });
    EventManager::AddListener<TapEvent>([&](auto&) { heard += "tap "; });
    EventManager::AddListener<TouchEndEvent>([&](auto&) { heard += "end "; });

    Stroke({{0, 0}});
    Stroke({{5, 0}});
    EXPECT_EQ(heard, "start tap end start update end ");
    EXPECT_EQ(TouchController::Instance(), &first);
}

TEST_F(TouchInputTest, EachPressSwipesOnce) {
    using enum SwipeDetection::SwipeDirection;
    std::vector<SwipeDetection::SwipeDirection> swipes;
    SceneObject::Create("swipes").Add<SwipeDetection>().Init([&](auto direction) { swipes.push_back(direction); });
    for (const Vec2& way : {Vec2(0, 7), {20, 20}, {-25, 0}, {0, -25}, {25, 0}}) Stroke({way, way * 2.f});
    EXPECT_THAT(swipes, ElementsAre(kUp, kLeft, kDown, kRight));
}

TEST_F(TouchInputTest, TheGyroTiltIsLimitedAndSinksBack) {
    ParallaxGyroMonitor monitor;
    Gyroscope& gyroscope = GetPhone().gyroscope;
    gyroscope = {true, FromEuler(0, 10, 0)};
    monitor.Update();
    gyroscope.attitude = FromEuler(-45, 25, 0);
    monitor.Update();
    EXPECT_NEAR(monitor.ValueX(), 0.5, 0.001);
    EXPECT_EQ(monitor.RotationValue().x, -1);

    UserData::Instance().MotionEnabled = false;
    monitor.Update();
    EXPECT_EQ(monitor.Value(), Vec3(0));
    UserData::Instance().MotionEnabled = true;
    RunFrames(1);
    for (int frame = 0; frame < 60; ++frame) monitor.Update();
    EXPECT_LT(glm::length(monitor.Value()), 0.02);
}

}  // namespace
}  // namespace game
