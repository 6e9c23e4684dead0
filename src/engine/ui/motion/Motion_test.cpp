/*
 * Checks eases, paths and motions by running frames one by one and comparing places, angles and
 * the order of callbacks. The expected numbers rest on frames of 0.1 seconds from RunFrames.
 * MotionTest gives each test an object and the list `ends`, which the callbacks made by Note fill.
 */
#include "engine/ui/motion/Motion.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/motion/Path.h"

namespace engine {
namespace {

using testing::ElementsAre;

class MotionTest : public SceneTest {
protected:
    SceneObject& object = SceneObject::Create("coin");
    std::vector<std::string> ends;

    Delegate<void()> Note(std::string text) {
        return [this, text] { ends.push_back(text); };
    }
};

TEST(Ease, StartsAtZeroAndEndsAtOne) {
    // Goes through the described names of the enum, so an added ease is tested without a change
    // here.
    for (auto& [name, value] : NamesOf(Ease()).Members()) {
        const Ease ease = static_cast<Ease>(value);
        EXPECT_NEAR(Eased(ease, 0), 0, 1e-3) << name;
        EXPECT_NEAR(Eased(ease, 1), 1, 1e-3) << name;
        // Time beyond the end counts as the end. The loop below needs this too, as its last t +
        // 0.01 may pass 1.
        EXPECT_EQ(Eased(ease, 2), Eased(ease, 1)) << name;
        // Half of the way in half of the time, and no jump anywhere.
        if (name.starts_with("InOut")) EXPECT_NEAR(Eased(ease, 0.5f), 0.5f, 1e-3) << name;
        for (float t = 0; t < 1; t += 0.01f) EXPECT_NEAR(Eased(ease, t), Eased(ease, t + 0.01f), 0.2f) << name << t;
    }
    // 0.3 cubed is 0.027, and 1 - 0.343 is 0.657. OutBack overshoots before it settles.
    EXPECT_LT(Eased(Ease::InCubic, 0.3f), 0.1f);
    EXPECT_GT(Eased(Ease::OutCubic, 0.3f), 0.5f);
    EXPECT_GT(Eased(Ease::OutBack, 0.8f), 1);
}

TEST(Path, GoesEvenlyThroughItsPoints) {
    // The segments are about 14 and 91 long, so equal time for each would give very uneven steps.
    // A hundred even ones are a little over 1 each, so one must come within 1 of the middle point.
    const Path path({{0, 0, 0}, {10, 10, 0}, {100, 0, 0}});
    float longest = 0, shortest = 1000, nearestToMiddle = 1000;
    for (int i = 0; i < 100; ++i) {
        const Vec3 place = path.At(i * 0.01f);
        const float step = glm::distance(place, path.At((i + 1) * 0.01f));
        longest = std::max(longest, step);
        shortest = std::min(shortest, step);
        nearestToMiddle = std::min(nearestToMiddle, glm::distance(place, {10, 10, 0}));
    }
    EXPECT_LT(longest - shortest, 0.1f);
    EXPECT_LT(nearestToMiddle, 1);
    EXPECT_TRUE(Approximately(path.At(0), {0, 0, 0}));
    EXPECT_TRUE(Approximately(path.At(1), {100, 0, 0}));

    const Path inner = Path::WithEndControls({{-5, 0, 0}, {0, 0, 0}, {10, 0, 0}, {15, 0, 0}});
    EXPECT_TRUE(Approximately(inner.At(0), {0, 0, 0}));
    EXPECT_TRUE(Approximately(inner.At(1), {10, 0, 0}));
}

TEST_F(MotionTest, ReachesItsTargetInTimeAndReportsIt) {
    // Frame 5 uses up the delay, frame 10 is halfway and frame 15 arrives. The last five show that
    // onFinished isn't called again.
    const auto handle = MoveTo(object, {10, 0, 0}, {.seconds = 1, .delay = 0.5f, .onFinished = Note("there")});
    RunFrames(5);
    EXPECT_EQ(object.GetPosition().x, 0);
    RunFrames(5);
    EXPECT_NEAR(object.GetPosition().x, 5, 0.01);
    EXPECT_TRUE(handle.IsRunning());
    EXPECT_TRUE(IsMoving(object));
    RunFrames(5);
    EXPECT_EQ(object.GetPosition().x, 10);
    EXPECT_FALSE(IsMoving(object));
    RunFrames(5);
    EXPECT_THAT(ends, ElementsAre("there"));
}

TEST_F(MotionTest, SpeedDecidesHowLongItTakes) {
    // The whole way takes 0.5 seconds, so four frames cover 0.8 of it.
    MoveTo(object, {10, 0, 0}, {.speed = 20});
    RunFrames(4);
    EXPECT_NEAR(object.GetPosition().x, 8, 0.01);
    RunFrame(0.1f);
    EXPECT_FALSE(IsMoving(object));
}

TEST_F(MotionTest, AnotherMotionOfTheSameKindTakesOver) {
    MoveTo(object, {10, 0, 0}, {.seconds = 0.3f, .onFinished = Note("open"), .onCancelled = Note("turned back")});
    ScaleTo(object, Vec3(2), {.seconds = 0.3f, .onFinished = Note("grown")});
    // Cancels the first move within this call but leaves the scaling alone. Then "closed" comes
    // after one frame and "grown" after three.
    MoveTo(object, {0, 0, 0}, {.seconds = 0.1f, .onFinished = Note("closed")});
    RunFrames(5);
    EXPECT_EQ(object.GetPosition().x, 0);
    EXPECT_THAT(ends, ElementsAre("turned back", "closed", "grown"));
}

TEST_F(MotionTest, AnEndlessMotionReportsThatItWasCancelled) {
    auto& other = SceneObject::Create("other");
    // With no seconds each step takes the whole way at once, yet a ping-pong is never over.
    const Motion endless{.replay = Replay::PingPong, .name = "wave", .onCancelled = Note("cancelled")};
    TurnBy(object, {0, 0, 90}, endless);
    Change(other, 0, 1, [](float) {}, endless);
    RunFrames(3);
    EXPECT_THAT(ends, testing::IsEmpty());
    // Reported only when the next step finds the owner gone, so frames must run before the check.
    // StopMotions below reports at once.
    Destroy(&object);
    RunFrames(2);
    EXPECT_THAT(ends, ElementsAre("cancelled"));
    StopMotions(other, "tide");
    EXPECT_TRUE(IsMoving(other));
    StopMotions(other, "wave");
    EXPECT_FALSE(IsMoving(other));
    EXPECT_EQ(ends.size(), 2u);
}

TEST_F(MotionTest, TasksWaitForTheEnd) {
    std::vector<bool> arrived;
    // Kept in a variable, since a coroutine lambda reads its captures from the lambda object,
    // which must outlive the waiting task. The target is passed by value, so the task has its own
    // copy.
    auto wait = [&](Vec3 target) -> Task { arrived.push_back(co_await MoveTo(object, target, {.seconds = 0.2f})); };
    StartTask(wait({1, 0, 0}));
    RunFrames(4);
    StartTask(wait({0, 0, 0}));
    // The motion has already started but made no step; the task learns of the stop in the next
    // frame.
    StopMotions(object);
    RunFrames(1);
    EXPECT_THAT(arrived, ElementsAre(true, false));
}

TEST_F(MotionTest, TurnsTheShorterWayOrAsOftenAsTold) {
    object.SetAngles({0, 0, 350});
    // The way is 30 degrees, so halfway the angle is 365, which is 5.
    TurnTo(object, {0, 0, 20}, {.seconds = 0.2f});
    RunFrame(0.1f);
    EXPECT_NEAR(DeltaAngle(object.GetAngles().z, 5), 0, 0.01);
    RunFrame(0.1f);
    // A quarter of -720 is -180, and 20 - 180 is the same direction as 200.
    TurnBy(object, {0, 0, -720}, {.seconds = 0.4f});
    RunFrame(0.1f);
    EXPECT_NEAR(object.GetAngles().z, 200, 0.01);
}

TEST_F(MotionTest, ShakingEndsWhereItBegan) {
    object.SetLocalPosition({5, 0, 0});
    Shake(object, {2, 2, 0}, {.seconds = 1, .name = "hit"});
    // At part 0.3 the offset is about 0.81 in x and 0.93 in y. Stopping must take it back without
    // another frame.
    RunFrames(3);
    EXPECT_GT(glm::distance(object.GetLocalPosition(), {5, 0, 0}), 0.1f);
    StopMotions(object, "hit");
    EXPECT_TRUE(Approximately(object.GetLocalPosition(), {5, 0, 0}));
}

class Receiver : public Component {
    DESCRIBE(Receiver, Component)
public:
    Ref<SceneObject> arrived;
    void OnArrived(SceneObject* object) { arrived = object; }
};
// CallByName finds described methods, so OnArrived must be listed here.
DESCRIBE_MEMBERS(Receiver, OnArrived)

TEST_F(MotionTest, CallsAMethodByName) {
    auto& receiver = SceneObject::Create("slot").Add<Receiver>();
    MoveAlong(object, Path({{0, 0, 0}, {1, 1, 0}, {2, 0, 0}}),
              {.seconds = 0.1f, .onFinished = CallByName(receiver.GetSceneObject(), "OnArrived", &object)});
    RunFrames(2);
    EXPECT_EQ(receiver.arrived, &object);
}

}  // namespace
}  // namespace engine
