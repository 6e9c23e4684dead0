/*
 * Shows a message in the scene's info label, holds it for a while and then fades it out. Both
 * phases run on the same countdown, one after the other, in a single task.
 */
#include "dungeon/levels/GameInfoLogic.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/widgets/Label.h"

namespace game {

DESCRIBE_MEMBERS(GameInfoLogic)

void GameInfoLogic::OnStarted() {
    const SceneObject* object = SceneObject::FindInScene("GameInfoLabel");
    _uiLabel = object ? object->Get<Label>() : nullptr;
    if (_uiLabel) _uiLabel->SetText("");
}

void GameInfoLogic::OnGameInfoChange(const std::string& text, float timeDisplayed, float fadeTime) {
    // Ends the former message's task, which would otherwise go on fading the new text.
    timer.Stop();
    // No task starts without a label, so ShowAndFade can use it unchecked.
    if (!_uiLabel) return;
    _uiLabel->SetText(text);
    _uiLabel->SetAlpha(1);
    timer = StartTask(ShowAndFade(timeDisplayed, fadeTime));
}

Task GameInfoLogic::StartTimer(TimerTaskInfo info) {
    while (info.time > 0) {
        co_await NextFrame();
        info.time -= GetClock().delta;
        info.updateCallback(info.time);
    }
    info.endCallback();
}

Task GameInfoLogic::ShowAndFade(float timeDisplayed, float fadeTime) {
    TimerTaskInfo display{.time = timeDisplayed};
    co_await StartTimer(std::move(display));
    TimerTaskInfo fade{.time = fadeTime};
    // With a fade of 2 seconds, 0.5 remaining give an alpha of 0.25. A fade time of 0 skips the
    // countdown, so nothing is divided by it.
    fade.updateCallback = {this, [this, fadeTime](float remaining) { _uiLabel->SetAlpha(remaining / fadeTime); }};
    co_await StartTimer(std::move(fade));
    _uiLabel->SetText("");
    _uiLabel->SetAlpha(0);
}

}  // namespace game
