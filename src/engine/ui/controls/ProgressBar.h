#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Widget;

/// Where a bar grows when its value does.
ENUM(BarDirection, LeftToRight, RightToLeft, BottomToTop, TopToBottom)

/// A progress bar: shows a value from 0 to 1 by how much of a widget is visible.
class ProgressBar : public Component {
    DESCRIBE(ProgressBar, Component)
public:
    /// The widget that is filled; the one on the same object when a template names none.
    Ref<Widget> foreground;
    /// Stands where the foreground ends.
    Ref<SceneObject> thumb;
    BarDirection direction = BarDirection::LeftToRight;
    /// The number of steps that the value snaps to, both ends included; 0 for no steps.
    int steps = 0;
    /// Called whenever the value changes, also by code.
    Handlers onChange;

    float GetValue() const { return value; }
    void SetValue(float newValue);

    /// The bar whose handlers are running.
    static ProgressBar* Current();

    void OnCreated() override;
    void OnEnabled() override { Show(); }

protected:
    bool IsVertical() const { return direction >= BarDirection::BottomToTop; }
    bool IsTurnedRound() const {
        return direction == BarDirection::RightToLeft || direction == BarDirection::TopToBottom;
    }

    /// The part of the foreground that is seen: from 0, where it starts, to 1.
    virtual Vec2 GetSeenPart() const { return {0, value}; }
    void Show();

private:
    float value = 0;
};

}  // namespace engine
