/*
 * Turns the pointer's place on the foreground into a value. Presses and drags on the bar, and
 * drags on a separate thumb, all end in FollowPointer.
 */
#include "engine/ui/controls/Slider.h"

#include "engine/base/Describe.h"
#include "engine/ui/events/EventListener.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/Widget.h"

namespace engine {

DESCRIBE_MEMBERS(Slider)

void Slider::OnStarted() {
    // A thumb may have a collider of its own, which takes the finger from the bar.
    if (thumb && thumb != &GetSceneObject()) {
        EventListener::Get(*thumb).onDrag.Add(this, [this](SceneObject&, Vec2) { FollowPointer(); });
    }
}

void Slider::OnPress(bool isPressed) {
    if (isPressed) FollowPointer();
}

void Slider::FollowPointer() {
    if (!foreground || !IsActiveAndEnabled()) return;
    const Corners corners = foreground->GetLocalCorners();
    const Vec2 size = corners[2] - corners[0];
    // Measured from one corner of the foreground. At 150 of 200 units the place is 0.75, or 0.25
    // when turned round.
    const Vec2 point = foreground->GetSceneObject().ToLocal(UIEvents::LastWorldPosition()) - corners[0];
    const float place = IsVertical() ? point.y / size.y : point.x / size.x;
    SetValue(GetValueAt(IsTurnedRound() ? 1 - place : place));
}

}  // namespace engine
