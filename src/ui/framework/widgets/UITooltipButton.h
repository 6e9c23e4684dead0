#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Tells taps from long presses. One that isn't very long counts as both. No screen has it yet.
class UITooltipButton : public Component {
    DESCRIBE(UITooltipButton, Component)
public:
    /// Seconds of game time.
    static constexpr float LONG_PRESS_THRESHOLD = 0.15f;
    static constexpr float MAXIMUM_TAP_LENGTH = 0.5f;

    Delegate<void(UITooltipButton&)> LongPressStartEvent;
    Delegate<void(UITooltipButton&)> LongPressEndEvent;
    Delegate<void(UITooltipButton&)> TapEvent;

    void CancelTooltip() { LongPressEndEvent(*this); }

    void OnPress(bool isPressed) override;
    void OnFrame() override;

private:
    float GetPressedTime() const;

    bool isPressed = false;
    bool isLongPress = false;
    double pressStart = 0;
};

}  // namespace game
