/*
 * Turns raw experience values into bar fractions and a label. Without a positive requirement,
 * everything shows zero.
 */
#include "playerdata/widgets/progress/ExpBarComponent.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/TextWidget.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(ExpBarComponent, m_ExpLabel, m_NowBar, m_WillBar)

void ExpBarComponent::SetExpBarData(int32_t all, int32_t now, int32_t willOffset) {
    all = std::max(all, 0);
    now = all > 0 ? std::max(now, 0) : 0;
    // With all 100, now 80 and willOffset 40, this is 120: the bars get 0.8 and 1.2, and the label
    // "120/100".
    const int64_t will = all > 0 ? int64_t{now} + std::max(willOffset, 0) : 0;
    const auto partOf = [all](int64_t experience) { return all > 0 ? float(experience) / float(all) : 0; };
    if (m_NowBar) m_NowBar->SetValue(partOf(now));
    if (m_WillBar) m_WillBar->SetValue(partOf(will));
    if (m_ExpLabel) m_ExpLabel->SetText(ToText(will) + "/" + ToText(all));
}

}  // namespace game
