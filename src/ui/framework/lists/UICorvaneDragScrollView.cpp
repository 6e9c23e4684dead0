/*
 * Adds tap reporting to a draggable view: a drag or scroll sets a flag, and the release sends the
 * message only if the flag is clear.
 */
#include "ui/framework/lists/UICorvaneDragScrollView.h"

#include "engine/assets/Scaffold.h"
#include "engine/base/Describe.h"

#include <utility>

namespace game {

DESCRIBE_MEMBERS(UICorvaneDragScrollView, target, messageOnRelease, draggablePanel)

// This component finds the view above it, so it needs no scaffolded parts.
static const ScaffoldRule views([](UICorvaneDragScrollView&, std::string_view) {});

void UICorvaneDragScrollView::OnEnabled() {
    // The older field counts only when scrollView is empty, and is emptied once taken over.
    if (!scrollView) scrollView = std::exchange(draggablePanel, nullptr);
}

void UICorvaneDragScrollView::OnPress(bool isPressed) {
    Super::OnPress(isPressed);
    if (isPressed) return;
    // The exchange comes first, so each release clears the flag even when there is no target.
    if (!std::exchange(wasDragged, false) && target) target->Send(messageOnRelease);
}

void UICorvaneDragScrollView::OnDrag(Vec2 delta) {
    wasDragged = true;
    Super::OnDrag(delta);
}

void UICorvaneDragScrollView::OnScroll(float steps) {
    wasDragged = true;
    Super::OnScroll(steps);
}

}  // namespace game
