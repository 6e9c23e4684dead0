#pragma once

#include "engine/ui/controls/Slider.h"

namespace engine {

/// Shows which part of a ScrollView's content is visible, and scrolls it. The value is 0 at the content's start and 1
/// at its end.
class ScrollBar : public Slider {
    DESCRIBE(ScrollBar, Slider)
public:
    /// The part of the content that is seen at once, 0 to 1.
    float GetBarSize() const { return barSize; }
    void SetBarSize(float value);

protected:
    Vec2 GetSeenPart() const override;
    float GetValueAt(float place) const override;

private:
    float barSize = 1;
};

}  // namespace engine
