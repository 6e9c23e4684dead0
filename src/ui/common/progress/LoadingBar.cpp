/*
 * Moves a percentage towards a target in steps of kStep and shows it on a bar and a label.
 * SetProgress works out the target and the time between steps, and OnFrame makes the steps while
 * running is set. Both the jump and the last step go through Arrive, which stops the climb and
 * calls OnFinish only at 100.
 */
#include "ui/common/progress/LoadingBar.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/frame/Clock.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/TextWidget.h"

#include <algorithm>
#include <limits>

namespace game {

DESCRIBE_MEMBERS(LoadingBar, m_UIProgressBar, m_Label, m_FxThumb, OnFinish)

static constexpr int kStep = 3;

void LoadingBar::SetProgress(int current, int next_weight, float time, const QZ::Action<>& callback) {
    // Reset drops the stored callback, so it must come before the new one is stored.
    if (current == 0) Reset();
    m_FinishHandle = callback;
    if (current < 0 || current > 100 || next_weight < 0 || time < 0) return callback();
    if (time == 0) return Arrive(current);

    if (m_current < current) {
        m_acc_target = current;
        m_acc = std::min(kStep + (current - m_current - 1) / 10, 10);
    } else {
        m_record_time = 0;
    }
    // A report behind the bar doesn't pull it back: at 60, a report of 50 with a weight of 20 aims
    // at 80.
    m_normal_target = std::min(std::max(current, m_current) + std::min(next_weight, 100), 100);
    // A weight of 20 in 2 seconds gives a step of 3 each 0.3 seconds. With a weight of 0 the wait
    // is infinite, so the bar holds until the next report.
    m_time_per_weight = next_weight > 0 ? time * kStep / float(next_weight) : std::numeric_limits<float>::infinity();
    running = true;
}

void LoadingBar::Reset() {
    running = false;
    m_FinishHandle = {};
    m_normal_target = m_acc_target = 0;
    m_record_time = m_time_per_weight = 0;
    if (m_FxThumb) m_FxThumb->SetActive(true);
    SetCurrent(0);
}

void LoadingBar::SetCurrent(int percent) {
    m_current = std::clamp(percent, 0, 100);
    UpdateUI();
}

void LoadingBar::UpdateUI() {
    if (m_Label) m_Label->SetText(ToText(m_current) + "%");
    m_UIProgressBar->SetValue(float(m_current) / 100);
}

void LoadingBar::Arrive(int percent) {
    running = false;
    SetCurrent(percent);
    if (percent == 100) OnFinish();
}

void LoadingBar::OnFrame() {
    if (running) ProcessNormalRunning();
}

void LoadingBar::ProcessNormalRunning() {
    m_record_time += GetClock().delta;
    if (m_record_time <= m_time_per_weight) return;
    // Time beyond the wait is dropped, so a frame makes at most one step.
    m_record_time = 0;
    // The last step may be shorter: with a target of 70 the bar goes from 66 to 69, then arrives
    // at 70.
    if (m_current + kStep < m_normal_target) SetCurrent(m_current + kStep);
    else Arrive(m_normal_target);
}

void LoadingBar::ProcessAccRunning() {
    if (m_current >= m_acc_target) return;
    SetCurrent(std::min(m_current + m_acc, m_acc_target));
    if (m_current == m_acc_target) m_record_time = 0;
}

}  // namespace game
