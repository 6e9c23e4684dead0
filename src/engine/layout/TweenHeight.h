#pragma once

#include "engine/ui/motion/Tween.h"

namespace engine {

/// Changes the fixed height of the LayoutBox on its object, so that the boxes around it make room.
class TweenHeight : public TweenOf<TweenHeight, float> {
    DESCRIBE(TweenHeight, Tween)
public:
    float GetValue() const;
    void SetValue(float value);
};

}  // namespace engine
