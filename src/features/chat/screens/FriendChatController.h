#pragma once

#include "features/friends/FriendHudController.h"
#include "platform/chat/ChatMessage.h"

namespace engine {
class TextWidget;
}

namespace game {

class ChatInputBar;
class ChatMessageList;

/// The private chat in the friends screen.
class FriendChatController : public Component, public IPrivateChat {
    DESCRIBE(FriendChatController, Component)
public:
    /// Shows the other player's name.
    Ref<TextWidget> BottomLabel;
    Ref<ChatMessageList> messageList;
    Ref<ChatInputBar> inputBar;
    /// The minimum time between two messages, in seconds.
    float sendInterval = 2;

    void Show(int64_t uid, const std::string& name) override;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void ShowCurChannelChatList();
    void OnHandleAsyncMessage(const QZ::Lumox::ChatMessages& messages);
    /// Makes this chat's player the recipient, and returns false if the last message was too recent.
    bool PrepareSend(std::string_view caller) const;
    void OnSendBtnClick();
    void SendRecording(const AudioClip& clip, int samples);
    void LaunchChat() const;

    int64_t partnerUid = 0;
    std::string partnerName;
    /// The original position while the view is moved up for a phone's keyboard.
    std::optional<Vec3> originPos;
};

}  // namespace game
