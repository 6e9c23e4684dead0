/*
 * Shifts a label by -2 and -5 while its button is held. OnPress counts from the place that
 * OnCreated kept, not from the current one, so repeated presses don't add up.
 */
#include "ui/framework/richtext/UIButtonText.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(UIButtonText, buttonLabel)

void UIButtonText::OnCreated() {
    Super::OnCreated();
    if (buttonLabel) normalPosition = buttonLabel->GetSceneObject().GetLocalPosition();
}

void UIButtonText::OnPress(bool isPressed) {
    Super::OnPress(isPressed);
    if (!buttonLabel || !IsEnabled() || !IsClickable()) return;
    const Vec3 pressedPosition(normalPosition.x - 2, normalPosition.y - 5, 0);
    buttonLabel->GetSceneObject().SetLocalPosition(isPressed ? pressedPosition : normalPosition);
}

}  // namespace game
