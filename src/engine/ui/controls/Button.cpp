/*
 * Shows the state of a button on its target widget and runs its click handlers. The setters and
 * the press and hover events store their value and call Show, which works out sprite and colour
 * afresh from the flags and the look at rest. OnCreated takes that look from the target.
 */
#include "engine/ui/controls/Button.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/Reporter.h"
#include "engine/ui/widgets/Sprite.h"

namespace engine {

DESCRIBE_MEMBERS(Button, target, normalSprite, hoverSprite, pressedSprite, disabledSprite, hoverColour, pressedColour,
                 defaultColour, knowsItsLook, isClickable, onClick)
DESCRIBE_MEMBERS(ImageButton)

Button* Button::Current() {
    return Reporter<Button>::Current();
}

void Button::SetClickable(bool value) {
    isClickable = value;
    Show();
}

void Button::SetNormalSprite(std::string value) {
    normalSprite = std::move(value);
    Show();
}

void Button::SetDefaultColour(const Colour& value) {
    defaultColour = value;
    Show();
}

void Button::OnCreated() {
    // Without a widget the check below returns before it sets knowsItsLook, so the look can still
    // be read later.
    if (!target) target = GetSceneObject().Get<Widget>();
    // A copy of a button that looked pressed or grey keeps the look that this one has at rest.
    if (!target || std::exchange(knowsItsLook, true)) return;
    defaultColour = target->GetColour();
    auto* sprite = dynamic_cast<Sprite*>(target.Get());
    // A normal sprite that was set beforehand wins over the one shown.
    if (sprite && normalSprite.empty()) normalSprite = sprite->GetSpriteName();
}

void Button::OnDisabled() {
    // Otherwise a button hidden under a finger could come back looking pressed.
    isPressed = isHovered = false;
    Show();
}

void Button::OnPress(bool value) {
    isPressed = value;
    Show();
}

void Button::OnHover(bool value) {
    isHovered = value;
    Show();
}

void Button::OnClick() {
    if (isClickable && IsActiveAndEnabled()) Reporter<Button>::Run(*this, onClick);
}

void Button::Show() {
    if (!target) return;
    ShowSprite();
    ShowColour();
}

void Button::ShowSprite() const {
    auto* sprite = dynamic_cast<Sprite*>(target.Get());
    if (!sprite || normalSprite.empty()) return;
    // The order ranks the states: disabled beats pressed, and pressed beats hovered.
    const std::string& special = !isClickable ? disabledSprite
                                 : isPressed  ? pressedSprite
                                 : isHovered  ? hoverSprite
                                              : normalSprite;
    sprite->SetSpriteName(special.empty() ? normalSprite : special);
}

void Button::ShowColour() const {
    // Others may fade the widget meanwhile.
    auto show = [this](const Colour& colour) { target->SetColour({colour.r, colour.g, colour.b, target->GetAlpha()}); };

    // For a clickable button this also takes away an earlier magenta; else the check below would
    // still find it grey and skip the tint.
    show(isClickable ? defaultColour : Colour::magenta);
    // Magenta makes a picture grey, and a grey one takes no tint. Texts don't know that look.
    if (target->IsGrey()) return;
    // With the usual pressedColour a channel of 0.5 shows as 0.5 * 0.8 = 0.4.
    show(!isClickable ? defaultColour * Colour::grey
                      : defaultColour * (isPressed   ? pressedColour
                                         : isHovered ? hoverColour
                                                     : Colour::white));
}

}  // namespace engine
