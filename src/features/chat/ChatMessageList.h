#pragma once

#include "features/chat/screens/ChatItem.h"
#include "features/chat/screens/ChatRows.h"

namespace engine {
class ScrollView;
}

namespace game {

/// The list of messages in the chat and friends screens, with the newest at the bottom. Must be on the same object as
/// its scroll view.
class ChatMessageList : public Component {
    DESCRIBE(ChatMessageList, Component)
public:
    Ref<SceneObject> mainTable;
    Ref<SceneObject> emptyHint;
    int32_t MaxHistoryCount = 30;
    /// Plays the voice messages.
    Ref<VoiceInput> voice;

    void AddMessages(const QZ::Lumox::ChatMessages& messages);
    /// Replaces all messages.
    void SetMessages(const QZ::Lumox::ChatMessages& messages);

    void OnLateFrame() override;

private:
    ChatRows<ChatItem> rows;
    /// If true, the list must be scrolled to the end.
    bool mInvalid = false;
};

/// Updates the layout and scrolls to the end, or to the start if everything fits.
void ScrollToEnd(ScrollView& view);

}  // namespace game
