/*
 * Moves a shown number to a new one over several frames. SeedLabel stops a running count and
 * starts Count from the number on the label, so a change in mid-count goes on from there; if there
 * is nothing to count, the base class sets the text at once.
 */
#include "playerdata/widgets/labels/UILabelDeltaTimeDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Maths.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/frame/Clock.h"

#include <algorithm>
#include <cmath>

namespace game {

DESCRIBE_MEMBERS(UILabelDeltaTimeDataLookup, LabelUpdateDeltaSpeed, LabelUpdateDeltaTime, IsUseDeltaTime,
                 ForceNumberToInteger, TriggerByEvent, TriggerDataText)

void UILabelDeltaTimeDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    if (!TriggerByEvent) SeedLabel();
}

void UILabelDeltaTimeDataLookup::SeedLabel() {
    counting.Stop();
    const auto wanted = ParseDouble(GetDefaultLookupData<std::string>());
    // Takes out the spaces that GroupDigits puts in, so "1 234" is read as 1234.
    const auto shown = ParseDouble(Replace(LabelText(), " ", ""));
    const bool counts = (IsUseDeltaTime ? LabelUpdateDeltaTime : LabelUpdateDeltaSpeed) > 0 && IsActiveAndEnabled();
    if (counts && wanted && shown && *wanted != *shown && *shown != -1) counting = StartTask(Count(*shown, *wanted));
    else UILabelDataLookup::SeedLabel();
}

Task UILabelDeltaTimeDataLookup::Count(double from, double to) {
    double number = from;
    const double step = to < from ? -LabelUpdateDeltaSpeed : LabelUpdateDeltaSpeed;
    for (double passed = 0; IsUseDeltaTime ? passed < LabelUpdateDeltaTime : (to - number) * step > 0;) {
        // Over the whole duration, so that it counts as long as the layout says.
        if (IsUseDeltaTime) number = RoundToEven(from + (to - from) * passed / LabelUpdateDeltaTime);
        else number = step < 0 ? std::max(to, number + step) : std::min(to, number + step);
        Show(number);
        co_await EndOfFrame();
        passed += GetClock().delta;
    }
    // With a duration, the loop can end short of the target.
    Show(to);
}

void UILabelDeltaTimeDataLookup::Show(double number) {
    constexpr double kMostWhole = 1e18;
    // Keeps the number within the range of int64_t for the cast below.
    const bool isWhole = ForceNumberToInteger && std::abs(number) < kMostWhole;
    SetLabelText(isWhole ? GroupDigits(int64_t(RoundToEven(number))) : ToText(number));
}

}  // namespace game
