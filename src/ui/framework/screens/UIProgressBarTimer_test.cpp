/*
 * Drives the timer with frames of a chosen length and checks the bar, the time left and the number
 * of callbacks. Pauses, head starts, disabling and a missing waiting time each get their own
 * checks.
 */
#include "ui/framework/screens/UIProgressBarTimer.h"

#include "engine/testing/SceneTest.h"

namespace game {
namespace {

class UIProgressBarTimerTest : public SceneTest {
protected:
    UIProgressBarTimerTest() {
        timer.WaitingEndTime = 10;
        timer.OnTimerFinished.Add([this] { ++finished; });
    }

    // Declared before bar and timer, because members are initialized in this order and both are
    // added to it.
    SceneObject& object = SceneObject::Create("timer");
    ProgressBar& bar = object.Add<ProgressBar>();
    UIProgressBarTimer& timer = object.Add<UIProgressBarTimer>();
    int finished = 0;
};

TEST_F(UIProgressBarTimerTest, EmptiesTheBarThenTells) {
    timer.StartTimer(10);
    RunFrames(5, 0.5f);
    // Five frames of half a second leave 7.5 of 10 seconds.
    EXPECT_NEAR(bar.GetValue(), 0.75, 0.001);
    RunFrames(15, 0.5f);
    EXPECT_EQ(bar.GetValue(), 0);
    EXPECT_EQ(finished, 0);
    RunFrames(3, 0.5f);
    EXPECT_EQ(finished, 1);
    EXPECT_TRUE(timer.IsFinished());
}

TEST_F(UIProgressBarTimerTest, APauseTakesNoTime) {
    timer.StartTimer(10, 6);
    RunFrames(1, 0);
    timer.SetPaused(true);
    RunFrames(30, 1);
    timer.SetPaused(false);
    EXPECT_NEAR(timer.GetRemaining(), 4, 0.001);
    RunFrames(1, 1);
    EXPECT_NEAR(timer.GetRemaining(), 3, 0.001);

    // The float picks the overload that counts from WaitingEndTime: 10 - 2.5 = 7.5.
    timer.StartTimer(2.5f);
    EXPECT_NEAR(timer.GetRemaining(), 7.5, 0.001);

    timer.SetEnabled(false);
    EXPECT_EQ(bar.GetValue(), 1);
    EXPECT_EQ(finished, 0);
}

TEST_F(UIProgressBarTimerTest, WithoutAWaitingTimeNothingGoesOn) {
    timer.WaitingEndTime = 0;
    timer.StartQuickTimer();
    RunFrames(10, 1);
    EXPECT_FALSE(timer.IsFinished());
    EXPECT_EQ(finished, 0);
}

}  // namespace
}  // namespace game
