/*
 * Hands its object to the UI stack at the start, then shows or hides its children by the alpha of
 * the nearest Rectangle above.
 */
#include "ui/framework/view3d/UILayeredFX.h"

#include "engine/base/Describe.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(UILayeredFX)

void UILayeredFX::OnStarted() {
    parentRect = GetSceneObject().GetInParents<Rectangle>();
    if (UIStack* stack = UIStack::Instance()) stack->PushVFX(GetSceneObject());
}

void UILayeredFX::OnFrame() {
    const bool isScreenThere = !parentRect || parentRect->GetFinalAlpha() >= 1;
    // The children are touched only when the state flips.
    if (isScreenThere == isShown) return;
    isShown = isScreenThere;
    for (SceneObject* effect : GetSceneObject().GetChildren()) effect->SetActive(isShown);
}

}  // namespace game
