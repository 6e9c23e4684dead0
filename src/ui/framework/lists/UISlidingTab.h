#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// A panel that slides in and out at a click on its tab. No screen has it yet.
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

    /// The duration of the next slide of any tab, in seconds. Toggle sets it.
    static float& SlideTime();

    bool IsOpened() const { return isOpened; }
    void Toggle();
    void SlideOpen();
    void SlideClose();
    /// For the tab's button.
    void OnSlideButton() { Toggle(); }

private:
    void Slide(const Vec2& target);

    bool isOpened = false;
};

}  // namespace game
