/*
 * Floats a short text at a point of the stage by moving, scaling and fading its own object. Show
 * finds the place on the screen, works out both ends of the way and hands them to the Move task,
 * which calls onComplete when the time is up. If there is no place on the screen, Show calls it at
 * once, so that the owner gets the tip back either way.
 */
#include "combat/hud/overlays/CombatTipsHUD.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/Tween.h"
#include "ui/common/util/ScreenPlacement.h"

namespace game {

DESCRIBE_MEMBERS(CombatTipsHUD::StyleSettings, style, top, bottom)
DESCRIBE_MEMBERS(CombatTipsHUD, label, positionCurve, alphaCurve, scaleCurve, motionHalfHeight, styleSettings)

void CombatTipsHUD::Show(eMotionStyle motionStyle, const std::string& text, const Vec3& position, float duration,
                         const Delegate<void()>& onComplete) {
    label->SetText(text);
    const auto style = std::ranges::find(styleSettings, motionStyle, &StyleSettings::style);
    if (style != styleSettings.end()) label->SetGradientColours(style->top, style->bottom);

    const SceneObject& tip = GetSceneObject();
    const auto place = ScreenPlacement::FromWorld(tip, position);
    if (!place) return onComplete();
    Vec3 half(0);
    // With the default half height, Up runs from 15 below the place to 15 above it and Down the
    // other way round, while Stay has equal ends.
    if (motionStyle != eMotionStyle::Stay)
        half.y = motionStyle == eMotionStyle::Up ? motionHalfHeight : -motionHalfHeight;
    StopTasks();
    StartTask(Move(ScreenPlacement::KeepOnScreen(tip, *place - half), ScreenPlacement::KeepOnScreen(tip, *place + half),
                   duration, onComplete));
}

Task CombatTipsHUD::Move(Vec3 from, Vec3 to, float duration, Delegate<void()> onComplete) {
    // A duration of 0 skips the loop, so the division below never has a zero divisor.
    for (float time = 0; time < duration; time += GetClock().delta) {
        const float share = time / duration;
        GetSceneObject().SetLocalPosition(Mix(from, to, positionCurve.Evaluate(share)));
        GetSceneObject().SetLocalScale(Vec3(Mix(0.5f, 1.f, scaleCurve.Evaluate(share))));
        label->SetAlpha(Mix(1.f, 0.1f, alphaCurve.Evaluate(share)));
        co_await NextFrame();
    }
    label->SetText("");
    onComplete();
}

}  // namespace game
