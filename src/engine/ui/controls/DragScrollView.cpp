/*
 * Passes presses, drags and scrolling on this object to a ScrollView. OnPress remembers the view
 * it pressed, so that the drags and the release reach that one even if Find would give another by
 * then.
 */
#include "engine/ui/controls/DragScrollView.h"

#include "engine/base/Describe.h"

#include <utility>

namespace engine {

DESCRIBE_MEMBERS(DragScrollView, scrollView)

void DragScrollView::OnPress(bool isPressed) {
    if (!IsEnabled()) return;
    // A new press first ends the old one, so that no view stays held.
    if (pressed) std::exchange(pressed, nullptr)->Press(false);
    pressed = isPressed ? Find() : nullptr;
    if (pressed) pressed->Press(true);
}

void DragScrollView::OnDrag(Vec2 delta) {
    if (pressed) pressed->Drag(delta);
}

void DragScrollView::OnScroll(float steps) {
    if (ScrollView* view = IsEnabled() ? Find() : nullptr) view->Scroll(steps);
}

void DragScrollView::OnPan(Vec2 delta) {
    if (ScrollView* view = IsEnabled() ? Find() : nullptr) view->Pan(delta);
}

void DragScrollView::OnDisabled() {
    // OnPress ignores the finger's release once this is disabled, so the view is let go here.
    if (pressed) std::exchange(pressed, nullptr)->Press(false);
}

}  // namespace engine
