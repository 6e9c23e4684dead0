#pragma once

#include "engine/scene/SceneObject.h"
#include "gamedata/templates/world/DialogueData.h"

namespace engine {
class TextWidget;
class TextureWidget;
}  // namespace engine

namespace game {

class DialogueTextureCmp;

/// Shows a speaker and a line of the dialogue, or only the text of the narrator.
class DialogueDataFrame : public Component {
    DESCRIBE(DialogueDataFrame, Component)
public:
    /// Null in the narrator's frame.
    Ref<DialogueTextureCmp> m_Icon;
    /// Shows a hero's model. Its pivot is the left edge, placed at the side of the screen. Needs a TweenPosition.
    Ref<TextureWidget> lobbyTexture;
    Ref<TextWidget> m_SpeakName;
    /// Needs a UILazyLabel.
    Ref<TextWidget> m_SpeakContext;
    /// Added before every line.
    std::string m_Soujin;
    /// The layout and hero of the current step. The hero is 0 if the step has a portrait instead.
    int32_t _layout = 0;
    int32_t _3dIcon = 0;

    static bool HasPortrait(const DialogueStepData& step) { return step.Icon.starts_with("Header_"); }
    static std::string ReplaceIcon(const std::string& icon) { return icon + "_Half"; }
    /// Replaces "#name" by the player's name.
    static std::string ReplaceName(const std::string& name);

    void Play(const DialogueStepData& step);
    void Finish();
    /// Turns the model towards the middle of the screen, and sets the start and end of its slide.
    void PlaceModel(const std::string& modelName, int32_t layout);
};

}  // namespace game
