/*
 * Starts or repeats small animations when an object is shown. The popup and the fade hand their
 * motion to tweens, while the sprite animation is driven by a countdown that starts afresh on each
 * showing.
 */
#include "ui/common/effects/ShowAnimations.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/SpriteAnimation.h"
#include "engine/ui/widgets/Widget.h"

namespace game {

DESCRIBE_MEMBERS(PopupAnimController, animTweenType, timer)
DESCRIBE_MEMBERS(FadeInUIWidgetController, timer)
DESCRIBE_MEMBERS(SpriteAnimPlayController, intervalTimer)

void PopupAnimController::StartAnim() {
    GetSceneObject().SetLocalScale({0.01f, 0.01f, 1});
    ScaleTo(GetSceneObject(), Vec3(1), {.seconds = timer, .ease = animTweenType, .inRealTime = true});
}

void FadeInUIWidgetController::OnEnabled() {
    auto* widget = GetSceneObject().Get<Widget>();
    if (!widget) return;
    // After a fade that was cut short, the widget's own alpha is not the one to reach.
    const auto* former = GetSceneObject().Get<TweenAlpha>();
    // If a fade to 0.5 is cut off at 0.2, the next one still aims for 0.5. The alpha must be read
    // before it is set to 0 below.
    const float alpha = former && former->IsEnabled() ? former->to : widget->GetAlpha();
    widget->SetAlpha(0);
    TweenAlpha::Begin(GetSceneObject(), timer, alpha);
}

void SpriteAnimPlayController::OnFrame() {
    auto* animation = GetSceneObject().Get<SpriteAnimation>();
    // An interval of 0 or less never plays the animation.
    if (!animation || secondsLeft <= 0) return;
    secondsLeft -= GetClock().delta;
    if (secondsLeft > 0) return;
    animation->Play();
    // The overshoot is dropped, so the next wait is a full interval from this frame.
    secondsLeft = intervalTimer;
}

}  // namespace game
