/*
 * Checks in which order a frame runs its phases, and how game time and fixed steps follow the
 * clock. Hooks and tasks add notes to one shared list, which TakeCalls() returns and empties. A
 * component must get through one frame's Start phase before its fixed steps are noted, so some
 * tests first run a frame of no length.
 */
#include "engine/frame/Frame.h"

#include "engine/base/Describe.h"
#include "engine/testing/Calls.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;

class Witness : public Component {
    DESCRIBE(Witness, Component)
public:
    void OnStarted() override { Calls().push_back("started"); }
    void OnFixedStep() override { Calls().push_back("fixed"); }
    void OnFrame() override { Calls().push_back("frame"); }
    void OnLateFrame() override { Calls().push_back("late"); }
    void OnDestroyed() override { Calls().push_back("destroyed"); }
};
DESCRIBE_MEMBERS(Witness)

class FrameTest : public SceneTest {
protected:
    // Takes both by value, because the routine outlives the call that starts it.
    template <class Wait>
    static Task NoteAfter(Wait wait, std::string note) {
        co_await wait;
        Calls().push_back(note);
    }
};

TEST_F(FrameTest, KeepsItsOrder) {
    auto& object = SceneObject::Create("witness");
    object.Add<Witness>();
    // Started in the reverse of their expected order, so only the phases can sort them.
    StartTask(NoteAfter(EndOfFrame(), "end of frame"));
    StartTask(NoteAfter(NextFrame(), "task"));
    StartTask(NoteAfter(NextFixedStep(), "fixed task"));
    RunFrame(0.05f);
    EXPECT_THAT(TakeCalls(), ElementsAre("fixed task", "started", "frame", "task", "late", "end of frame"));
    Destroy(&object);
    RunFrame(0.05f);
    // The 0.01 left over from the first frame and 0.05 more make three steps of 0.02.
    EXPECT_THAT(TakeCalls(), ElementsAre("fixed", "fixed", "fixed", "frame", "late", "destroyed"));
}

TEST_F(FrameTest, GameTimeFollowsItsScaleAndRealTimeDoesNot) {
    SceneObject::Create("witness").Add<Witness>();
    RunFrame(0);
    TakeCalls();
    Clock& clock = GetClock();
    clock.scale = 0;
    const TaskHandle task = StartTask([]() -> Task { co_await Seconds(0.1f); });
    RunFrames(5, 1);
    EXPECT_EQ(clock.time, 0);
    EXPECT_EQ(clock.delta, 0);
    EXPECT_EQ(clock.RealTime(), 5);
    EXPECT_TRUE(task.IsRunning());
    EXPECT_THAT(TakeCalls(), testing::Not(testing::Contains("fixed")));

    clock.scale = 2;
    // Twice 0.05 is just the 0.1 that the task waits for, and five fixed steps.
    RunFrame(0.05f);
    EXPECT_FLOAT_EQ(clock.delta, 0.1f);
    EXPECT_FALSE(task.IsRunning());
    EXPECT_EQ(std::ranges::count(TakeCalls(), "fixed"), 5);

    // Slow motion often shortens the fixed step with the scale.
    clock.fixedStep = 0;
    // Without its check for a positive step, the loop of fixed steps would never end here.
    RunFrame(0.05f);
    EXPECT_THAT(TakeCalls(), testing::Not(testing::Contains("fixed")));
}

TEST_F(FrameTest, DoesNotCatchUpAfterALongPause) {
    SceneObject::Create("witness").Add<Witness>();
    RunFrame(0);
    RunFrame(3600);
    // At most 0.33 seconds are owed, which hold 16 steps of 0.02.
    EXPECT_EQ(std::ranges::count(TakeCalls(), "fixed"), 16);
}

}  // namespace
}  // namespace engine
