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
    /// Replaces a text that is still shown. The times are in seconds.
    void OnGameInfoChange(const std::string& text, float timeDisplayed, float fadeTime);

    void OnStarted() override;

private:
    Task ShowAndFade(float timeDisplayed, float fadeTime);

    Ref<Label> _uiLabel;
    TaskHandle timer;
};

}  // namespace game
