/*
 * Writes the time left to a label each second and runs the handlers one frame after it reaches
 * zero.
 */
#include "ui/common/progress/UIBackTimeComponent.h"

#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/ui/widgets/TextWidget.h"

namespace game {

DESCRIBE_MEMBERS(UIBackTimeComponent, m_TimeLabel, m_Handlers, m_TestDateInput)

void UIBackTimeComponent::SetEndTime(int64_t endTime) {
    countdown.Stop();
    m_EndTime = endTime;
    // On a hidden object only the end time is stored.
    if (GetSceneObject().IsActiveInTree()) countdown = StartTask(CountDown());
}

void UIBackTimeComponent::OnTest() {
    m_EndTime = ParseInt64(m_TestDateInput).value_or(m_EndTime);
}

Task UIBackTimeComponent::CountDown() {
    while (true) {
        const int64_t now = QZ::Time::Now();
        // The end is read afresh each turn, so OnTest also moves a running countdown. A time
        // already past gives 0.
        const int64_t left = std::max(m_EndTime, now) - now;
        // Hours aren't wrapped into days: 93784 seconds give 26:03:04.
        m_TimeLabel->SetText(Format("{0:D2}:{1:D2}:{2:D2}", left / 3600, left / 60 % 60, left % 60));
        if (left == 0) break;
        co_await Seconds(1);
    }
    // Never inside SetEndTime, which the handlers may call again.
    co_await NextFrame();
    m_Handlers();
}

}  // namespace game
