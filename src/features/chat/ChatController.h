#pragma once

#include "features/chat/ChatRule.h"
#include "platform/chat/ChatMessage.h"
#include "ui/common/util/ZVUIUtil.h"

#include <map>

namespace game {

class INodeData;

/// Keeps the player in the right channels while the game runs, and sends messages with the sender's attributes.
class ChatController : public InstanceBase<ChatController>, public Tracked {
public:
    // The messages for a player below the chat level.
    static constexpr int32_t kTextLevelMsgId = 902266;
    static constexpr int32_t kVoiceLevelMsgId = 902014;

    /// The partner of the private chat in progress; 0 for none.
    int64_t TargetPrivateUid = 0;
    std::string TargetPrivateName;
    /// The link that addresses the partner at the start of an input line.
    std::string TargetPrivateTag() const;

    void Init();
    void Clean();
    /// Joins the channels that the player belongs to; with force, leaves all of them first.
    void RefreshChannel(bool force);

    bool IsShowChannel(CHAT_CHANNEL channel) const;
    /// Joins or leaves.
    void SetShowChannel(CHAT_CHANNEL channel, bool isShown);
    void RequestJoinChat(CHAT_CHANNEL channel);
    void RequestLeaveChat(CHAT_CHANNEL channel);
    void RequestChatHistory(CHAT_CHANNEL channel);

    static bool CanSend(std::string_view content) { return !content.empty(); }
    /// True if the player's level allows public messages; otherwise shows the message with the level that is needed.
    static bool CheckChatLevel(int32_t refusalMsgId);
    /// True if the last message to the channel is old enough; otherwise tells the player how long to wait.
    static bool CheckSendInterval(CHAT_CHANNEL channel, float seconds, std::string_view caller);
    // A private message goes to the current partner. If it can't be sent, the player is told why.
    void RequestSendChat(CHAT_CHANNEL channel, const std::string& content, const QZ::Action<>& onRefused = {});
    void RequestSendChat(CHAT_CHANNEL channel, const AudioClip& clip, int samples);
    std::shared_ptr<QZ::Lumox::ChatMessage> NewChatMessage(CHAT_CHANNEL channel, const std::string& content) const;

    /// The names by which the chat server knows a channel, such as "alliance_17".
    std::string FullChannelStringForJoin(CHAT_CHANNEL channel) const;
    std::string FullChannelStringForSend(CHAT_CHANNEL channel) const;

    /// The last messages of this session, oldest first.
    static QZ::Lumox::ChatMessages GetChatItemDataList();
    static QZ::Lumox::ChatMessages GetChatItemDataList(CHAT_CHANNEL channel);
    /// Without private messages and those of blacklisted players.
    static QZ::Lumox::ChatMessages FilterMsg(QZ::Lumox::ChatMessages messages);

private:
    void RegisterChatChannels() { RefreshChannel(true); }
    void OnAllianceAccount(const std::string& path, INodeData& node);
    void LeaveAll();
    Table MakeAttributes(CHAT_CHANNEL channel) const;

    /// The alliance's id is gone by the time its channel must be left.
    std::map<CHAT_CHANNEL, std::string> joinedNames;
};

}  // namespace game
