/*
 * Steps the mask's alpha once a frame by real time, and destroys the scene object behind the last
 * fade.
 */
#include "ui/framework/screens/FadeScreenUIController.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/widgets/Widget.h"

namespace game {

DESCRIBE_MEMBERS(FadeScreenUIController, fadeMaskSprite)

Task FadeScreenUIController::Fade(float from, float to) {
    float passed = 0;
    while (passed < 1) {
        co_await NextFrame();
        passed += GetClock().realDelta;
        fadeMaskSprite->SetAlpha(Lerp(from, to, passed));
    }
}

Task FadeScreenUIController::FadeOut(bool needFadein) {
    co_await Fade(0, 1);
    // Started and not awaited, or the caller would wait another second after the screen is black.
    if (needFadein) StartTask(FadeIn());
    else Destroy(&GetSceneObject());
}

Task FadeScreenUIController::FadeIn() {
    co_await Fade(1, 0);
    Destroy(&GetSceneObject());
}

}  // namespace game
