#pragma once

#include "engine/ui/controls/ProgressBar.h"

namespace engine {

/// A progress bar whose value the player sets by dragging.
class Slider : public ProgressBar {
    DESCRIBE(Slider, ProgressBar)
public:
    void OnStarted() override;
    void OnPress(bool isPressed) override;
    void OnDrag(Vec2) override { FollowPointer(); }

protected:
    /// The value that belongs to a place along the bar, 0 to 1.
    virtual float GetValueAt(float place) const { return place; }

private:
    void FollowPointer();
};

}  // namespace engine
