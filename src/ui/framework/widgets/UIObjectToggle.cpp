/*
 * A click flips the state for the target and its direct children, while being enabled applies it
 * to the target alone.
 */
#include "ui/framework/widgets/UIObjectToggle.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(UIObjectToggle, target, state)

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
