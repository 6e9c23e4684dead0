#include "ui/framework/widgets/UIPressButton.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(UIPressButton, m_Normal, m_Pressed, onClick)
DESCRIBE_MEMBERS(UIObjectToggle, target, state)

void UIPressButton::OnPress(bool isPressed) {
    if (m_Normal) m_Normal->SetActive(!isPressed);
    if (m_Pressed) m_Pressed->SetActive(isPressed);
}

void UIObjectToggle::OnEnabled() {
    if (target) target->SetActive(state);
}

void UIObjectToggle::OnClick() {
    if (!target) return;
    state = !state;
    target->SetActive(state);
    for (SceneObject* child : target->GetChildren()) child->SetActive(state);
}

}  // namespace game
