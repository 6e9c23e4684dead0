#pragma once

#include "core/Names.h"
#include "engine/ui/controls/DragScrollView.h"

#include <string>

namespace game {

/// A button in a list: a finger on it drags the ScrollView, and a tap tells an object which button it was. No screen
/// has it yet.
class UIDragPanelContentButtons : public DragScrollView {
    DESCRIBE(UIDragPanelContentButtons, DragScrollView)
public:
    /// The nearest one above when a template names none.
    Ref<ScrollView> draggablePanel;
    /// Older templates name the ScrollView by its panel.
    Ref<Panel> panel;
    /// Its described method of this name gets the button's object.
    Ref<SceneObject> messageTarget;
    std::string onSelectedMessage;

    void OnCreated() override;
    void OnStarted() override;
    void OnPress(bool isPressed) override;
    void OnDrag(Vec2 delta) override;

private:
    bool wasDragged = false;
};

}  // namespace game
