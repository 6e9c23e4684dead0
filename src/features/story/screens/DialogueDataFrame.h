#pragma once

#include "engine/scene/SceneObject.h"
#include "gamedata/templates/DialogueData.h"

namespace engine {
class TextWidget;
class TextureWidget;
}  // namespace engine

namespace game {

class DialogueTextureCmp;

/// A speaker with a line of the dialogue, or the narrator's box in the middle.
class DialogueDataFrame : public Component {
    DESCRIBE(DialogueDataFrame, Component)
public:
    /// None in the narrator's box.
    Ref<DialogueTextureCmp> m_Icon;
    /// Shows a hero's model. Its pivot is its left edge, which rests at the side of the screen; it has a TweenPosition.
    Ref<TextureWidget> lobbyTexture;
    Ref<TextWidget> m_SpeakName;
    /// Has a UILazyLabel.
    Ref<TextWidget> m_SpeakContext;
    /// Put in front of every line.
    std::string m_Soujin;
    /// Of the step on show; the hero is 0 for a portrait.
    int32_t _layout = 0;
    int32_t _3dIcon = 0;

    static bool HasPortrait(const DialogueStepData& step) { return step.Icon.starts_with("Header_"); }
    static std::string ReplaceIcon(const std::string& icon) { return icon + "_Half"; }
    /// "#name" is the player.
    static std::string ReplaceName(const std::string& name);

    void Play(const DialogueStepData& step);
    void Finish();
    /// Turns the model's picture towards the middle of the screen, and sets the way on which it slides in.
    void PlaceModel(const std::string& modelName, int32_t layout);
};

}  // namespace game
