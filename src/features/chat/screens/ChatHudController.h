#pragma once

#include "features/chat/ChatRule.h"
#include "platform/chat/ChatMessage.h"
#include "ui/framework/stack/UIController.h"

namespace game {

class ChatInputBar;
class ChatMessageList;

/// One tab of the chat screen; it sits on the tab's toggle.
class ChannelLabelData : public Component {
    DESCRIBE(ChannelLabelData, Component)
public:
    CHAT_CHANNEL channelType = CHAT_CHANNEL::CHAT_CHANNEL_NONE;
    /// Shown while the channel has unseen messages.
    Ref<SceneObject> newMessage;
    /// The least seconds between two messages.
    float sendInterval = 0;
};

/// The chat window. Only the world channel can be written to here; private chats are the friend screen's. A parameter
/// table with "uid" and "name" addresses that player.
class ChatHudController : public UIController {
    DESCRIBE(ChatHudController, UIController)
public:
    /// Holds the tabs.
    Ref<SceneObject> leftList;
    Ref<ChatMessageList> messageList;
    /// Shown in place of the list on the system tab.
    Ref<SceneObject> SysTable;
    Ref<ChatInputBar> inputBar;
    int32_t maxWidth = 100;

    static bool _IsOpen();
    CHAT_CHANNEL GetCurChannelType() const;
    /// Takes the number of the tab's channel.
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
