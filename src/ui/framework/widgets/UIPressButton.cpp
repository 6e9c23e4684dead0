/*
 * Swaps two objects as a press begins and ends; either of them may be left out.
 */
#include "ui/framework/widgets/UIPressButton.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(UIPressButton, m_Normal, m_Pressed, onClick)

void UIPressButton::OnPress(bool isPressed) {
    if (m_Normal) m_Normal->SetActive(!isPressed);
    if (m_Pressed) m_Pressed->SetActive(isPressed);
}

}  // namespace game
