/*
 * Makes a list item both a drag handle and a button. OnCreated and OnStarted settle on one scroll
 * view, which is handed to the base class; OnPress and OnDrag share a flag that keeps a drag from
 * being reported as a choice.
 */
#include "ui/framework/lists/UIDragPanelContentButtons.h"

#include "engine/assets/Scaffold.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(UIDragPanelContentButtons, draggablePanel, panel, messageTarget, onSelectedMessage)

// This component finds the view above it, so it needs no scaffolded parts.
static const ScaffoldRule buttons([](UIDragPanelContentButtons&, std::string_view) {});

void UIDragPanelContentButtons::OnCreated() {
    // A ScrollView that is named directly wins over the panel.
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
        // Cleared at the press, so a drag counts only against its own release.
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
