#pragma once

#include "engine/assets/DataAsset.h"
#include "ui/framework/stack/UIController.h"

#include <string>
#include <vector>

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

/// The lines of a story conversation: "Conversations/NAME.data.json".
class ConversationScript : public DataAsset {
    DESCRIBE(ConversationScript, DataAsset)
public:
    struct Line {
        DESCRIBE_RECORD(Line)
        /// The speaker and the text are ids of texts. The speaker "#name" is the player.
        std::string speaker;
        std::string portrait;
        std::string text;
        /// The object of the scene whose Cinematic starts with this line, if any. The line doesn't wait for its end.
        std::string cinematic;
    };
    std::vector<Line> lines;
};

/// Shows the running conversation line by line, and ends it after the last. It is opened by StartConversation.
class ConversationView : public UIController {
    DESCRIBE(ConversationView, UIController)
public:
    Ref<Sprite> portrait;
    Ref<Label> speaker;
    Ref<Label> line;

    void OnNextClick();

    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnDestroyed() override;

private:
    void ShowLine();
    void TellLine();
    void Finish();

    std::vector<ConversationScript::Line> lines;
    size_t current = 0;
    bool isTelling = false;
};

}  // namespace game
