#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Label;
}

namespace game {

/// Shows a text of the level's scripts for a while, in the label "GameInfoLabel".
class GameInfoLogic : public Component {
    DESCRIBE(GameInfoLogic, Component)
public:
    /// A countdown. Both callbacks may be empty.
    struct TimerTaskInfo {
        /// In seconds.
        float time = 0;
        /// Called every frame with the remaining time, which can be just below 0 at the end.
        Delegate<void(float)> updateCallback;
        Delegate<void()> endCallback;
    };
    static Task StartTimer(TimerTaskInfo info);

    /// Replaces a text that is still shown. The times are in seconds.
    void OnGameInfoChange(const std::string& text, float timeDisplayed, float fadeTime);

    void OnStarted() override;

private:
    Task ShowAndFade(float timeDisplayed, float fadeTime);

    Ref<Label> _uiLabel;
    TaskHandle timer;
};

}  // namespace game
