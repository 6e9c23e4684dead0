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
    timer.Stop();
    if (!_uiLabel) return;
    _uiLabel->SetText(text);
    _uiLabel->SetAlpha(1);
    timer = StartTask(ShowAndFade(timeDisplayed, fadeTime));
}

Task GameInfoLogic::ShowAndFade(float timeDisplayed, float fadeTime) {
    if (timeDisplayed > 0) co_await Seconds(timeDisplayed);
    for (float remaining = fadeTime; remaining > 0; remaining -= GetClock().delta) {
        _uiLabel->SetAlpha(remaining / fadeTime);
        co_await NextFrame();
    }
    _uiLabel->SetText("");
    _uiLabel->SetAlpha(0);
}

}  // namespace game
