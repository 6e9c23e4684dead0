/*
 * Drives the timers frame by frame on a controlled clock and counts their calls. A test starts a
 * timer with the fixture's counting action, runs frames of given lengths and compares the count.
 * The clock's scale tells game time from real time: an interval goes on at scale 0, a timeout
 * slows down. Further tests cover what ends a timer: its own callback, the callback's owner or
 * StopAll.
 */
#include "core/runtime/Coroutines.h"

#include "engine/testing/SceneTest.h"

namespace QZ {
namespace {

class CoroutinesTest : public SceneTest {
protected:
    int calls = 0;
    const Action<> count = [this] { ++calls; };
};

TEST_F(CoroutinesTest, UpdateCallsAtOnceAndThenEveryFrame) {
    const TaskHandle update = Coroutines::SetUpdate(count);
    EXPECT_EQ(calls, 1);
    RunFrames(3);
    EXPECT_EQ(calls, 4);
    Coroutines::ClearUpdate(update);
    RunFrames(3);
    EXPECT_EQ(calls, 4);
}

TEST_F(CoroutinesTest, IntervalFollowsRealTimeAndMakesUpForNothing) {
    // Game time stands still, so only real time can make the interval fire: four frames of 0.25 s
    // complete a period.
    GetClock().scale = 0;
    Coroutines::SetInterval(count, 1000);
    RunFrames(3, 0.25f);
    EXPECT_EQ(calls, 0);
    RunFrame(0.25f);
    EXPECT_EQ(calls, 1);
    RunFrame(10);
    EXPECT_EQ(calls, 2);
    RunFrames(3, 0.25f);
    EXPECT_EQ(calls, 2);
    RunFrame(0.25f);
    EXPECT_EQ(calls, 3);
}

TEST_F(CoroutinesTest, TimeoutFollowsGameTime) {
    GetClock().scale = 0.5f;
    Coroutines::SetTimeout(count, 1000);
    const TaskHandle cleared = Coroutines::SetTimeout(count, 1000);
    // Three frames of 0.5 s at half speed are 0.75 s of game time, short of the 1 s delay; three
    // more make 1.5 s.
    RunFrames(3, 0.5f);
    EXPECT_EQ(calls, 0);
    Coroutines::ClearTimeout(cleared);
    RunFrames(3, 0.5f);
    EXPECT_EQ(calls, 1);
}

TEST_F(CoroutinesTest, TimersMayBeClearedFromTheirOwnCallback) {
    TaskHandle interval;
    interval = Coroutines::SetInterval(
        [&] {
            count();
            Coroutines::ClearInterval(interval);
        },
        100);
    TaskHandle update;
    // The first call comes before SetUpdate returns, when update is still an empty handle, so
    // clearing it stops nothing. The second call finds the real handle.
    update = Coroutines::SetUpdate([&] {
        count();
        Coroutines::ClearUpdate(update);
    });
    RunFrames(5);
    EXPECT_EQ(calls, 3) << "the interval once, the update at once and in the next frame";
    Coroutines::ClearTimeout({});
}

TEST_F(CoroutinesTest, TimersEndWithTheOwnerOfTheirCallback) {
    auto owner = std::make_unique<Tracked>();
    const TaskHandle update = Coroutines::SetUpdate({owner.get(), count});
    const TaskHandle interval = Coroutines::SetInterval({owner.get(), count}, 100);
    owner.reset();
    RunFrames(3, 0.1f);
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(update.IsRunning());
    EXPECT_FALSE(interval.IsRunning());
}

TEST_F(CoroutinesTest, CallsInTheNextFrameOrWhenThisOneIsDrawn) {
    std::string order;
    Coroutines::NextFrame([&] {
        order += "next ";
        // Asked for before this frame is drawn, so it still runs in the same frame, whereas the
        // NextFrame call below waits for another.
        Coroutines::EndOfFrame([&] { order += "drawn "; });
        Coroutines::NextFrame([&] { order += "later "; });
    });
    EXPECT_EQ(order, "");
    RunFrame(0.1f);
    EXPECT_EQ(order, "next drawn ");
    RunFrame(0.1f);
    EXPECT_EQ(order, "next drawn later ");
}

TEST_F(CoroutinesTest, StopAllStopsEverybodysTasksButNotThoseOfOthers) {
    Coroutines::SetUpdate(count);
    Coroutines::SetTimeout(count, 100);
    bool othersRun = false;
    // The flag is a parameter and not a capture: captures live in the lambda object, which is gone
    // after this statement while the task goes on.
    StartTask([](bool& run) -> Task {
        co_await NextFrame();
        run = true;
    }(othersRun));
    Coroutines::StopAll();
    RunFrames(3);
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(othersRun);
}

TEST_F(CoroutinesTest, StoppingBeforeAnythingRanIsAnError) {
    Coroutines::StopAll();
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("Coroutines.Stop: COROUTINES not created"));
    Coroutines::SetUpdate(count);
    Coroutines::Stop({});
}

}  // namespace
}  // namespace QZ
