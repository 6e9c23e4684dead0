#pragma once

#include "core/Names.h"
#include "engine/ui/controls/DragScrollView.h"

#include <string>

namespace game {

/// Lets a finger drag a ScrollView, and tells an object when it was only a tap. No screen has it yet.
class UICorvaneDragScrollView : public DragScrollView {
    DESCRIBE(UICorvaneDragScrollView, DragScrollView)
public:
    /// Its described method of this name is called when the finger goes up without having scrolled.
    Ref<SceneObject> target;
    std::string messageOnRelease;
    /// The name that older templates have for scrollView.
    Ref<ScrollView> draggablePanel;

    void OnEnabled() override;
    void OnPress(bool isPressed) override;
    void OnDrag(Vec2 delta) override;
    void OnScroll(float steps) override;

private:
    bool wasDragged = false;
};

}  // namespace game
