#pragma once

#include "platform/chat/ChatMessage.h"
#include "platform/chat/ChatRule.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Tween;
}

namespace game {

class ChatInputBar;
class ChatMessageList;

/// A tab of the chat screen, on the same object as the tab's toggle.
class ChannelLabelData : public Component {
    DESCRIBE(ChannelLabelData, Component)
public:
    CHAT_CHANNEL channelType = CHAT_CHANNEL::CHAT_CHANNEL_NONE;
    /// Shown if the channel has unread messages.
    Ref<SceneObject> newMessage;
    /// The minimum time between two messages, in seconds.
    float sendInterval = 0;
};

/// The chat window. Messages can only be sent to the world channel; private chats are in the friends screen. If the
/// parameter is a table with "uid" and "name", the private channel is opened with that player's tag.
class ChatHudController : public UIController {
    DESCRIBE(ChatHudController, UIController)
public:
    /// The parent of the tabs.
    Ref<SceneObject> leftList;
    Ref<ChatMessageList> messageList;
    /// Shown instead of the messages on the system tab.
    Ref<SceneObject> SysTable;
    Ref<ChatInputBar> inputBar;
    /// Slides the screen in, and out again.
    Ref<Tween> slideTween2;
    int32_t maxWidth = 100;

    static bool _IsOpen();
    CHAT_CHANNEL GetCurChannelType() const;
    /// The parameter is a CHAT_CHANNEL.
    void OnChannelLabelClick(int32_t channel);

    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    ChannelLabelData* FindTab(CHAT_CHANNEL channel) const;
    CHAT_CHANNEL ChooseChannel() const;
    void ShowStartChannel();
    void SetChannel(CHAT_CHANNEL channel);
    void ShowCurChannelChatList();
    void OnHandleAsyncMessage(const QZ::Lumox::ChatMessages& messages);

    void OnSendBtnClick();
    bool MayRecord();
    void SendRecording(const AudioClip& clip, int samples);
    bool CheckChannel(std::string_view caller);
    bool CheckLevel(int32_t refusalMsgId) const;
    bool CheckInterval(std::string_view caller) const;

    Ref<ChannelLabelData> CurChannel;
};

}  // namespace game
