/*
 * OnPress notes when a press begins, OnFrame turns it into a long press once, and the release
 * decides which events follow.
 */
#include "ui/framework/widgets/UITooltipButton.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"

#include <utility>

namespace game {

DESCRIBE_MEMBERS(UITooltipButton)

float UITooltipButton::GetPressedTime() const {
    return float(GetClock().time - pressStart);
}

void UITooltipButton::OnPress(bool pressed) {
    isPressed = pressed;
    if (pressed) {
        pressStart = GetClock().time;
        isLongPress = false;
        return;
    }
    if (isLongPress) LongPressEndEvent(*this);
    // A release after 0.3 seconds sends both the end of the long press and a tap; one after 0.6
    // seconds sends only the end.
    if (GetPressedTime() < MAXIMUM_TAP_LENGTH) TapEvent(*this);
}

void UITooltipButton::OnFrame() {
    if (!isPressed || isLongPress || GetPressedTime() <= LONG_PRESS_THRESHOLD) return;
    isLongPress = true;
    LongPressStartEvent(*this);
}

}  // namespace game
