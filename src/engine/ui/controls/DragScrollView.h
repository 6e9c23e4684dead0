#pragma once

#include "engine/ui/controls/ScrollView.h"

namespace engine {

/// Lets a finger on this object drag a ScrollView. Rows and buttons of a list carry it.
class DragScrollView : public Component {
    DESCRIBE(DragScrollView, Component)
public:
    /// The nearest one above when a template names none.
    Ref<ScrollView> scrollView;

    void OnPress(bool isPressed) override;
    void OnDrag(Vec2 delta) override;
    void OnScroll(float steps) override;
    void OnPan(Vec2 delta) override;
    void OnDisabled() override;

private:
    ScrollView* Find() const { return scrollView ? scrollView.Get() : GetSceneObject().GetInParents<ScrollView>(); }

    /// The one that the finger holds.
    Ref<ScrollView> pressed;
};

}  // namespace engine
