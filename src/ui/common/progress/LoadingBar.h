#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/scene/Component.h"

namespace engine {
class ProgressBar;
class TextWidget;
}  // namespace engine

namespace game {

/// A percentage that climbs towards a target in timed steps.
class LoadingBar : public Component {
    DESCRIBE(LoadingBar, Component)
public:
    Ref<ProgressBar> m_UIProgressBar;
    // Optional.
    Ref<TextWidget> m_Label;
    Ref<SceneObject> m_FxThumb;

    /// Work has come to `current` percent, and the next next_weight percent take `time` seconds; with a time of 0 the
    /// bar jumps there. The callback runs at 100, or at once when an argument is out of range.
    void SetProgress(int current, int next_weight, float time, const QZ::Action<>& callback = {});
    void Reset();
    int Current() const { return m_current; }
    void SetCurrent(int percent);
    void UpdateUI();
    void OnFinish() { m_FinishHandle(); }
    void ProcessNormalRunning();
    /// One larger step towards the percentage that was last reported.
    void ProcessAccRunning();

    void OnFrame() override;

private:
    void Arrive(int percent);

    int m_current = 0;
    int m_normal_target = 0;
    int m_acc_target = 0;
    int m_acc = 0;
    /// Seconds between two steps, and since the last one.
    float m_time_per_weight = 0;
    float m_record_time = 0;
    bool running = false;
    QZ::Action<> m_FinishHandle;
};

}  // namespace game
