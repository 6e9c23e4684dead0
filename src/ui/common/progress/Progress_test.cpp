/*
 * Checks the countdown, the action bar and the data-bound bar by running frames and reading their
 * labels and values. The countdown's clock is moved by hand, apart from the frame time. The action
 * bar is the one found in the test's stack, while the other two are built on fresh objects.
 */
#include "core/runtime/Time.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/common/progress/UIActionProgressBarManager.h"
#include "ui/common/progress/UIBackTimeComponent.h"
#include "ui/common/progress/UIProgressbarDataLookup.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

using ProgressDisplayTest = ScreenTest;

TEST_F(ProgressDisplayTest, ACountdownEndsOnceAtZero) {
    auto& countdown = SceneObject::Create("time").Add<UIBackTimeComponent>();
    countdown.m_TimeLabel = &countdown.GetSceneObject().Add<Label>();
    int ends = 0;
    countdown.m_Handlers.Add([&] { ++ends; });
    countdown.SetEndTime(QZ::Time::Now() + 26 * 3600 + 184);
    // Read without running a frame, so CountDown must write its first text within SetEndTime. The
    // 184 seconds are the 3 minutes and 4 seconds.
    EXPECT_EQ(countdown.m_TimeLabel->GetText(), "26:03:04");
    // Both countdowns would read the same end time, so a first one left running would raise the
    // count of ends to 2.
    countdown.SetEndTime(QZ::Time::Now() + 2);
    RunFrames(1, 0.1f);
    // Jumps past the end, so the text must stop at zero and not go negative.
    QZ::Time::SetNow(QZ::Time::Now() + 5);
    RunFrames(30, 0.1f);
    EXPECT_EQ(countdown.m_TimeLabel->GetText(), "00:00:00");
    EXPECT_EQ(ends, 1);
}

TEST_F(ProgressDisplayTest, TheActionBarClimbsAndReportsOnlyAtTheEnd) {
    auto& manager = *stack.GetSceneObject().GetBelow<UIActionProgressBarManager>(Search::All);
    int ends = 0;
    const QZ::Action<> count = [&] { ++ends; };
    // From 0 to 70 takes 24 steps of about 0.3 seconds, well within the 12 seconds run here.
    // Without a locator the bar only stays where it is.
    UIActionProgressBarManager::StartActionProgress(nullptr, 50, 20, 2, count);
    RunFrames(120, 0.1f);
    EXPECT_EQ(manager.m_ProgressBar->m_Label->GetText(), "70%");
    EXPECT_EQ(ends, 0);

    // A time of 0 finishes within the call, so no frame is needed before the checks.
    UIActionProgressBarManager::StartActionProgress(nullptr, 100, 0, 0, count);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(manager.GetSceneObject().IsActive());
}

TEST_F(ProgressDisplayTest, TheBoundBarShowsNothingForUnusableValues) {
    auto& bar = SceneObject::Create("bar").Add<ProgressBar>();
    bar.GetSceneObject().Add<UIProgressbarDataLookup>().dataIDList = {"now", "most"};
    RunFrames(1);
    // 3 of 12 gives 0.25, and the text "6" counts as a number; a maximum of 0 or unreadable text
    // gives 0.
    for (const auto& [most, share] : {std::pair<Value, float>{12, 0.25f}, {0, 0}, {"6", 0.5f}, {"many", 0}}) {
        DataLookupsCache::Instance().CacheData(Table{{"now", 3}, {"most", most}});
        EXPECT_EQ(bar.GetValue(), share) << most.ToText();
    }
}

}  // namespace
}  // namespace game
