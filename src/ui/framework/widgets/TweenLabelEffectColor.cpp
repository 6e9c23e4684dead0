/*
 * Lets the tween read and write the effect colour of a label. The label is looked up at each call,
 * so it may be added or removed while the tween exists.
 */
#include "ui/framework/widgets/TweenLabelEffectColor.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"

namespace game {

DESCRIBE_MEMBERS(TweenLabelEffectColor, from, to)

Colour TweenLabelEffectColor::GetValue() const {
    const auto* label = GetSceneObject().GetBelow<Label>();
    // Without a label this is black, and SetValue does nothing.
    return label ? label->GetEffectColour() : Colour::black;
}

void TweenLabelEffectColor::SetValue(const Colour& value) {
    if (auto* label = GetSceneObject().GetBelow<Label>()) label->SetEffectColour(value);
}

}  // namespace game
