/*
 * Fades a widget out with an alpha tween on the same object, which is found or created on first
 * use.
 */
#include "combat/tree/qte/UIFadeOutOnDisable.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(UIFadeOutOnDisable, FadeOutDur, FadeOutDelay)

void UIFadeOutOnDisable::InitComponents() {
    if (fade) return;
    SceneObject& object = GetSceneObject();
    widget = &object.GetOrAdd<Widget>();
    fade = object.Get<TweenAlpha>();
    // A tween that is already on the object keeps its own settings; FadeOutDur and FadeOutDelay
    // apply only to one created here.
    if (fade) return;
    fade = &object.Add<TweenAlpha>();
    fade->from = 1;
    fade->to = 0;
    fade->duration = FadeOutDur;
    fade->delay = FadeOutDelay;
}

void UIFadeOutOnDisable::StartFade() {
    InitComponents();
    fade->SetEnabled(true);
    fade->ResetToBeginning();
    fade->PlayForward();
}

void UIFadeOutOnDisable::OnEnabled() {
    InitComponents();
    fade->SetEnabled(false);
    widget->SetAlpha(1);
}

}  // namespace game
