/*
 * Tints every toggle of a group again whenever one of them changes, so nothing has to remember
 * which toggle was on before.
 */
#include "ui/common/controls/ToggleGroupState.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/widgets/BasicSprite.h"
#include "engine/ui/widgets/TextWidget.h"

namespace game {

DESCRIBE_MEMBERS(ToggleGroupState, m_PressColor, m_UnPressColor, m_ChangeSpriteColor, m_Toggles)

void ToggleGroupState::Watch() {
    for (const auto& toggle : m_Toggles) toggle->onChange.Add(this, &ToggleGroupState::OnTogglePress);
    // Paints the states that the toggles start with, before the first change.
    OnTogglePress();
}

void ToggleGroupState::AddToggles() {
    const auto toggles = GetSceneObject().GetAllBelow<Toggle>();
    m_Toggles.assign(toggles.begin(), toggles.end());
    Watch();
}

void ToggleGroupState::OnTogglePress() {
    for (const auto& toggle : m_Toggles) {
        const SceneObject& object = toggle->GetSceneObject();
        Widget* widget = object.GetBelow<TextWidget>(Search::All);
        // The sprite replaces the label here even if it is missing: such a toggle is not tinted at
        // all.
        if (m_ChangeSpriteColor) widget = object.Get<BasicSprite>();
        if (widget) widget->SetColour(toggle->GetValue() ? m_PressColor : m_UnPressColor);
    }
}

}  // namespace game
