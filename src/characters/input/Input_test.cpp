/*
 * Feeds an artificial finger into the input and checks what TouchLogic, TouchController and
 * SwipeDetection make of it. The touch tests append a word to a string for each event heard, so
 * one comparison covers the kinds, the number and the order of events. Frames run between the
 * steps so that press, move and release are seen apart.
 */
#include "characters/input/SwipeDetection.h"
#include "characters/input/TouchController.h"
#include "characters/input/TouchLogic.h"
#include "engine/testing/UITest.h"
#include "shell/events/EventManager.h"
#include "shell/events/TouchEvents.h"

namespace game {
namespace {

using namespace testing;

struct TouchInputTest : SceneTest {
    /// A frame for the press, for each place and for the release.
    static void Stroke(const std::vector<Vec2>& places) {
        GetInput().PressFinger(0, {100, 100});
        RunFrames(1);
        for (const Vec2& offset : places) {
            // A zero offset sends no move at all, which is how a resting finger is made.
            if (offset != Vec2(0)) GetInput().Move(0, Vec2(100) + offset);
            RunFrames(1);
        }
        GetInput().Release(0);
        RunFrames(2);
    }
};

TEST_F(TouchInputTest, AFingerThatRestedOrWasLiftedAtOnceTaps) {
    auto& logic = SceneObject::Create("logic").Add<TouchLogic>();
    const auto& first = SceneObject::Create("touches").Add<TouchController>();
    // The second controller must be refused with an error and the first remain the instance, which
    // the last line of the test checks.
    SceneObject::Create("second").Add<TouchController>();
    EXPECT_THAT(TakeErrors(), ElementsAre(StartsWith("Only one TouchController")));
    std::string heard;
    EventManager::AddListener<TouchStartEvent>([&](auto&) { heard += "start "; });
    EventManager::AddListener<TouchUpdateEvent>([&](auto&) { heard += "update "; });
    EventManager::AddListener<TapEvent>([&](auto&) { heard += "tap "; });
    EventManager::AddListener<TouchEndEvent>([&](auto&) { heard += "end "; });

    Stroke({{0, 0}});
    // A resting finger taps; a shift of 5 makes the touch a drag, with an update and no tap.
    Stroke({{5, 0}});
    EXPECT_EQ(heard, "start tap end start update end ");

    heard.clear();
    GetInput().PressFinger(0, {0, 0});
    RunFrames(1);
    GetInput().Release(0);
    RunFrames(2);
    EXPECT_EQ(heard, "start tap end ");

    // The finger came down on a button.
    heard.clear();
    // TouchLogic is disabled while the finger comes down, so it first meets the touch when that
    // already moves. It must report a start, but neither an update nor a tap.
    logic.SetEnabled(false);
    GetInput().PressFinger(0, {0, 0});
    RunFrames(1);
    logic.SetEnabled(true);
    GetInput().Move(0, {50, 0});
    RunFrames(1);
    GetInput().Release(0);
    RunFrames(2);
    EXPECT_EQ(heard, "start end ");
    EXPECT_EQ(TouchController::Instance(), &first);
}

class TouchOverUITest : public UITest {};

TEST_F(TouchOverUITest, ADragThatEndsOnAButtonLeavesNothingForTheNextTouch) {
    SceneObject::Create("logic").Add<TouchLogic>();
    SceneObject::Create("touches").Add<TouchController>();
    AddWidget("button");
    std::string heard;
    EventManager::AddListener<TouchStartEvent>([&](auto&) { heard += "start "; });
    EventManager::AddListener<TouchUpdateEvent>([&](auto&) { heard += "update "; });
    EventManager::AddListener<TapEvent>([&](auto&) { heard += "tap "; });

    const Vec2 button = Vec2(GetInput().GetScreenWidth(), GetInput().GetScreenHeight()) / 2.f;
    GetInput().PressFinger(0, {20, 20});
    RunFrames(2);
    GetInput().Move(0, {60, 60});
    RunFrames(1);
    GetInput().Move(0, button);
    RunFrames(2);
    GetInput().Release(0);
    RunFrames(2);
    EXPECT_EQ(heard, "start update ");

    heard.clear();
    // A fresh press and release must give a plain tap. State left over from the drag that ended on
    // the button would change this list.
    GetInput().PressFinger(0, {20, 20});
    RunFrames(2);
    GetInput().Release(0);
    RunFrames(2);
    EXPECT_EQ(heard, "start tap ");
}

TEST_F(TouchInputTest, EachPressSwipesOnce) {
    using enum SwipeDetection::SwipeDirection;
    std::vector<SwipeDetection::SwipeDirection> swipes;
    SceneObject::Create("swipes").Add<SwipeDetection>().Init([&](auto direction) { swipes.push_back(direction); });
    // Each stroke goes the same way in two steps, such as 25 and then 50 to the left, yet may
    // count once at most. Five strokes give four swipes, so one of the first two must not count.
    for (const Vec2& way : {Vec2(0, 7), {20, 20}, {-25, 0}, {0, -25}, {25, 0}}) Stroke({way, way * 2.f});
    EXPECT_THAT(swipes, ElementsAre(kUp, kLeft, kDown, kRight));
}

}  // namespace
}  // namespace game
