#pragma once

#include "core/Names.h"
#include "engine/ui/motion/Tween.h"

namespace game {

/// Changes the colour of the outline or shadow of a label: that on the object, or else the first one below it. No
/// screen has it yet: it waits for art.
class TweenLabelEffectColor : public TweenOf<TweenLabelEffectColor, Colour> {
    DESCRIBE(TweenLabelEffectColor, Tween)
public:
    TweenLabelEffectColor() { from = to = Colour::white; }

    Colour GetValue() const;
    void SetValue(const Colour& value);
};

}  // namespace game
