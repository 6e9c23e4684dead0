/*
 * Reads and writes the values that the tweens change. TweenOf passes the mixed value to SetValue
 * at each step and takes a start or end from GetValue, so both must mean the same value in the
 * same space. TweenTransform mixes for itself and reads its two objects anew each time.
 */
#include "engine/ui/motion/TweenKinds.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Widget.h"

namespace engine {

DESCRIBE_MEMBERS(TweenPosition, from, to, inWorld)
DESCRIBE_MEMBERS(TweenRotation, from, to)
DESCRIBE_MEMBERS(TweenScale, from, to)
DESCRIBE_MEMBERS(TweenAlpha, from, to)
DESCRIBE_MEMBERS(TweenColour, from, to)
DESCRIBE_MEMBERS(TweenTransform, from, to)
DESCRIBE_MEMBERS(TweenValue, from, to, onValue)

Vec3 TweenPosition::GetValue() const {
    return inWorld ? GetSceneObject().GetPosition() : GetSceneObject().GetLocalPosition();
}

void TweenPosition::SetValue(const Vec3& value) {
    if (inWorld) GetSceneObject().SetPosition(value);
    else GetSceneObject().SetLocalPosition(value);
}

float TweenAlpha::GetValue() const {
    const auto* rectangle = GetSceneObject().GetBelow<Rectangle>(Search::All);
    return rectangle ? rectangle->GetAlpha() : 0;
}

// Looked up at each call, so a replaced rectangle is followed; without one nothing happens.
void TweenAlpha::SetValue(float value) {
    if (auto* rectangle = GetSceneObject().GetBelow<Rectangle>(Search::All)) rectangle->SetAlpha(value);
}

Colour TweenColour::GetValue() const {
    const auto* widget = GetSceneObject().GetBelow<Widget>(Search::All);
    return widget ? widget->GetColour() : Colour::black;
}

void TweenColour::SetValue(const Colour& value) {
    if (auto* widget = GetSceneObject().GetBelow<Widget>(Search::All)) widget->SetColour(value);
}

void TweenTransform::OnUpdate(float factor, bool) {
    // Without both ends the object stays as it is.
    if (!from || !to) return;
    SceneObject& object = GetSceneObject();
    object.SetPosition(Mix(from->GetPosition(), to->GetPosition(), factor));
    object.SetRotation(Slerp(from->GetRotation(), to->GetRotation(), factor));
    object.SetLocalScale(Mix(from->GetLocalScale(), to->GetLocalScale(), factor));
}

void TweenValue::SetValue(float newValue) {
    // Stored first, so a listener that asks GetValue() gets the new number.
    value = newValue;
    onValue(value);
}

}  // namespace engine
