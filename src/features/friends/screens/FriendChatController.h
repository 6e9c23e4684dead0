#pragma once

#include "engine/scene/Component.h"
#include "platform/chat/ChatMessage.h"

namespace engine {
class TextWidget;
}

namespace game {

class ChatInputBar;
class ChatMessageList;

/// The private conversation inside the friend screen.
class FriendChatController : public Component {
    DESCRIBE(FriendChatController, Component)
public:
    /// Names the partner.
    Ref<TextWidget> BottomLabel;
    Ref<ChatMessageList> messageList;
    Ref<ChatInputBar> inputBar;
    /// The least seconds between two messages.
    float sendInterval = 2;

    void Show(int64_t uid, const std::string& name);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void ShowCurChannelChatList();
    void OnHandleAsyncMessage(const QZ::Lumox::ChatMessages& messages);
    /// Addresses the partner, and checks the send interval.
    bool PrepareSend(std::string_view caller) const;
    void OnSendBtnClick();
    void SendRecording(const AudioClip& clip, int samples);
    void LaunchChat() const;

    int64_t partnerUid = 0;
    std::string partnerName;
    /// Where the view stands while it isn't lifted above a phone's keyboard.
    std::optional<Vec3> originPos;
};

}  // namespace game
