#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/ProgressBar.h"

#include <algorithm>

namespace game {

/// Empties the ProgressBar on its object within some seconds of real time.
class UIProgressBarTimer : public Component {
    DESCRIBE(UIProgressBarTimer, Component)
public:
    /// The length of countdowns that are started without one. While it is below 1, none goes on.
    int WaitingEndTime = 0;
    /// Called in the frame after the one that emptied the bar.
    Handlers OnTimerFinished;

    /// As if it had begun so many seconds ago.
    void StartTimer(int totalSeconds, float startTime);
    void StartTimer(int totalSeconds) { StartTimer(totalSeconds, 0); }
    // These go by WaitingEndTime.
    void StartTimer();
    void StartTimer(float startTime);
    /// Starts a countdown of two seconds, for players who have made their choice.
    void StartQuickTimer();
    /// Leaves the bar as it is, and doesn't call OnTimerFinished.
    void StopTimer();

    /// What is left stays the same during a pause.
    void SetPaused(bool value);
    bool IsPaused() const { return isPaused; }

    bool IsFinished() const { return isFinished; }
    float GetRemaining() const { return std::max(remaining, 0.f); }
    int GetTotal() const { return totalSeconds; }
    ProgressBar& GetProgressBar() const { return GetSceneObject().GetOrAdd<ProgressBar>(); }

    void OnFrame() override;
    void OnDisabled() override;

private:
    int totalSeconds = 0;
    /// In real time since the program's start.
    double endTime = 0;
    float remaining = 0;
    bool isFinished = true;
    bool isPaused = false;
};

}  // namespace game
