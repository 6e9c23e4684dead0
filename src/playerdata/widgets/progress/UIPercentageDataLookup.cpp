/*
 * Turns two bound whole numbers into a part of a whole, which other code fetches with
 * PercentageResult().
 */
#include "playerdata/widgets/progress/UIPercentageDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"

#include <algorithm>
#include <cmath>

namespace game {

DESCRIBE_MEMBERS(UIPercentageDataLookup, Is_invert, IS_negative, Max_percentage)

static double GetPart(double numerator, double denominator, bool isNegative) {
    // Zero is tested before the division. The sign doesn't matter here: -5/4 gives 1 as well.
    if (denominator == 0 || std::abs(numerator / denominator) >= 1) return 1;
    if (isNegative) denominator = -denominator;
    if (denominator < 0) return 1;
    return std::max(0.0, numerator / denominator);
}

void UIPercentageDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    const auto numerator = ParseInt32(GetBoundData<std::string>(0));
    const auto denominator = ParseInt32(GetBoundData<std::string>(1));
    // An unreadable number keeps the last result.
    if (!numerator || !denominator) return;
    const float part = float(GetPart(*numerator, *denominator, IS_negative));
    // The limit applies after the inversion.
    m_percentage = std::min(Max_percentage, Is_invert ? 1 - part : part);
}

}  // namespace game
