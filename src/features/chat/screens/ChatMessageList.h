#pragma once

#include "features/chat/screens/ChatItem.h"
#include "features/chat/screens/ChatRows.h"

namespace engine {
class ScrollView;
}

namespace game {

/// The scrolling bubbles of both chat screens, the newest at the bottom. It sits on its scroll view.
class ChatMessageList : public Component {
    DESCRIBE(ChatMessageList, Component)
public:
    Ref<SceneObject> mainTable;
    Ref<SceneObject> emptyHint;
    int32_t MaxHistoryCount = 30;
    /// Plays the voice messages.
    Ref<VoiceInput> voice;

    void AddMessages(const QZ::Lumox::ChatMessages& messages);
    /// Replaces what is shown.
    void SetMessages(const QZ::Lumox::ChatMessages& messages);

    void OnLateFrame() override;

private:
    ChatRows<ChatItem> rows;
    /// The list must scroll to its end.
    bool mInvalid = false;
};

/// Lays the content out and shows its end, or its start if all of it fits.
void ScrollToEnd(ScrollView& view);

}  // namespace game
