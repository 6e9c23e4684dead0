#include "ui/framework/lists/UICorvaneDragScrollView.h"

#include "engine/assets/Scaffold.h"
#include "engine/base/Describe.h"

#include <utility>

namespace game {

DESCRIBE_MEMBERS(UICorvaneDragScrollView, target, messageOnRelease, draggablePanel)
DESCRIBE_MEMBERS(UIDragPanelContentButtons, draggablePanel, panel, messageTarget, onSelectedMessage)

// They find the view around them; parts of their own would only be in the way.
static const ScaffoldRule views([](UICorvaneDragScrollView&, std::string_view) {});
static const ScaffoldRule buttons([](UIDragPanelContentButtons&, std::string_view) {});

void UICorvaneDragScrollView::OnEnabled() {
    if (!scrollView) scrollView = std::exchange(draggablePanel, nullptr);
}

void UICorvaneDragScrollView::OnPress(bool isPressed) {
    Super::OnPress(isPressed);
    if (isPressed) return;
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

void UIDragPanelContentButtons::OnCreated() {
    if (panel && !draggablePanel) draggablePanel = &panel->GetSceneObject().GetOrAdd<ScrollView>();
    panel = nullptr;
}

void UIDragPanelContentButtons::OnStarted() {
    if (!draggablePanel) draggablePanel = GetSceneObject().GetInParents<ScrollView>();
    scrollView = draggablePanel;
}

void UIDragPanelContentButtons::OnPress(bool isPressed) {
    Super::OnPress(isPressed);
    if (isPressed) {
        wasDragged = false;
    } else if (IsActiveAndEnabled() && draggablePanel && !wasDragged && messageTarget) {
        messageTarget->Send(onSelectedMessage, &GetSceneObject());
    }
}

void UIDragPanelContentButtons::OnDrag(Vec2 delta) {
    wasDragged = true;
    Super::OnDrag(delta);
}

}  // namespace game
