/*
 * Turns the value into the part that the bar covers, and a finger's place into the value that
 * centres the bar there.
 */
#include "engine/ui/controls/ScrollBar.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_MEMBERS(ScrollBar, barSize)

void ScrollBar::SetBarSize(float value) {
    barSize = Clamp01(value);
    Show();
}

Vec2 ScrollBar::GetSeenPart() const {
    const float start = GetValue() * (1 - barSize);
    return {start, start + barSize};
}

float ScrollBar::GetValueAt(float place) const {
    // A bar of full size has no room to move and would divide by 0, so it keeps its value.
    return barSize < 1 ? (place - barSize / 2) / (1 - barSize) : GetValue();
}

}  // namespace engine
