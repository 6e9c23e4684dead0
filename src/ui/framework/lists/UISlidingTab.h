#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Ease.h"

namespace game {

/// A panel that slides in and out at a click on its tab.
class UISlidingTab : public Component {
    DESCRIBE(UISlidingTab, Component)
public:
    /// Where it is closed and where it is open, in the parent's space.
    Vec2 startPosition{0};
    Vec2 endPosition{0};
    /// Turned round by each slide.
    Ref<SceneObject> arrow;
    /// Called when it has arrived.
    Delegate<void()> onSlideEnded;

    bool IsOpened() const { return isOpened; }
    void Toggle();
    void SlideOpen();
    void SlideClose();
    /// For the tab's button.
    void OnSlideButton() { Toggle(); }

private:
    void Slide(const Vec2& target);

    bool isOpened = false;
    float slideTime = 0.3f;
    Ease ease = Ease::OutQuad;
};

}  // namespace game
