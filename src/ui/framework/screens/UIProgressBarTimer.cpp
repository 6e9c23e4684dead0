/*
 * Counts down against the real-time clock and shows the rest as the bar's share of the total. The
 * StartTimer overloads set endTime, from which OnFrame works out what remains each frame, so
 * uneven frames add up no error.
 */
#include "ui/framework/screens/UIProgressBarTimer.h"

#include "engine/assets/Scaffold.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"

namespace game {

DESCRIBE_MEMBERS(UIProgressBarTimer, WaitingEndTime, OnTimerFinished)

static const ScaffoldRule timers([](UIProgressBarTimer& timer, std::string_view label) {
    ScaffoldRule::Find(ProgressBar::StaticClass())->Apply(timer.GetProgressBar(), label);
});

void UIProgressBarTimer::StartTimer(int seconds, float startTime) {
    totalSeconds = seconds;
    // The total stays whole: StartTimer(10, 6) leaves 4 of 10 seconds, so the bar goes on from
    // 0.4.
    remaining = float(seconds) - startTime;
    endTime = GetClock().RealTime() + remaining;
    isFinished = false;
}

void UIProgressBarTimer::StartTimer() {
    if (WaitingEndTime > 0) StartTimer(WaitingEndTime);
    isFinished = false;
}

void UIProgressBarTimer::StartTimer(float startTime) {
    if (startTime > 0) StartTimer(WaitingEndTime, startTime);
    isFinished = false;
}

void UIProgressBarTimer::StartQuickTimer() {
    if (WaitingEndTime > 0) StartTimer(2);
    isFinished = false;
}

void UIProgressBarTimer::StopTimer() {
    isFinished = true;
    totalSeconds = 0;
    endTime = remaining = 0;
}

void UIProgressBarTimer::SetPaused(bool value) {
    isPaused = value;
    // OnFrame leaves remaining alone during a pause, so the end moves back by the pause's length.
    if (!isPaused && !isFinished) endTime = GetClock().RealTime() + remaining;
}

void UIProgressBarTimer::OnFrame() {
    if (WaitingEndTime < 1 || isPaused || isFinished) return;
    remaining = float(endTime - GetClock().RealTime());
    ProgressBar& bar = GetProgressBar();
    if (remaining > 0) return bar.SetValue(remaining / float(totalSeconds));
    if (bar.GetValue() > 0) return bar.SetValue(0);
    // Stops before it tells the handlers, so that a countdown started by one of them isn't stopped
    // again.
    StopTimer();
    OnTimerFinished();
}

void UIProgressBarTimer::OnDisabled() {
    StopTimer();
    GetProgressBar().SetValue(1);
}

}  // namespace game
