#pragma once

#include "dungeon/cinematics/ChatBubbleContainer.h"

namespace game {

/// Lets a character say a line in a balloon above its head.
class ShowChatBubble : public Component {
    DESCRIBE(ShowChatBubble, Component)
public:
    static constexpr float kDisplayTimeSeconds = 4;

    ChatBubbleType bubbleTypeRequired = ChatBubbleType::left;

    /// Shows a text for four seconds, with its tokens replaced. Replaces the previous text if that is still shown.
    void Show(const std::string& chatText);
    void Hide();
    bool IsShown() const { return bool(chatBubble.bubbleLabel); }
    void CalculateOffsetToTopOfCharactersHead();

    void OnStarted() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    void SetTextColour();
    void PlaceAboveHead();

    /// Empty while nothing is shown.
    ChatBubbleContainer::ChatBubble chatBubble;
    double displayStartTime = -1;
    float offsetToTopOfCharactersHead = 0;
};

}  // namespace game
