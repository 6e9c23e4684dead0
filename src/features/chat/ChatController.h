#pragma once

#include "platform/chat/ChatMessage.h"
#include "platform/chat/ChatRule.h"
#include "ui/common/util/ZVUIUtil.h"

#include <map>

namespace game {

class INodeData;

/// While the game runs, joins and leaves chat channels as needed, and sends messages together with the player's
/// attributes.
class ChatController : public InstanceBase<ChatController>, public Tracked {
public:
    // The messages that are shown if the player's level is too low for chatting.
    static constexpr int32_t kTextLevelMsgId = 902266;
    static constexpr int32_t kVoiceLevelMsgId = 902014;

    /// The other player in the current private chat; 0 if there is none.
    int64_t TargetPrivateUid = 0;
    std::string TargetPrivateName;
    /// The link to that player, with which the input line must start.
    std::string TargetPrivateTag() const;

    void Init();
    void Clean();
    /// Joins and leaves channels, so that the player is in the right ones. If `force` is set, leaves all channels
    /// first.
    void RefreshChannel(bool force);

    bool IsShowChannel(CHAT_CHANNEL channel) const;
    /// Joins or leaves the channel.
    void SetShowChannel(CHAT_CHANNEL channel, bool isShown);
    void RequestJoinChat(CHAT_CHANNEL channel);
    void RequestLeaveChat(CHAT_CHANNEL channel);
    void RequestChatHistory(CHAT_CHANNEL channel);

    static bool CanSend(std::string_view content) { return !content.empty(); }
    /// Returns true if the level is high enough for public messages. Otherwise shows the given message, with the
    /// required level.
    static bool CheckChatLevel(int32_t level, int32_t refusalMsgId);
    /// Returns true if the last message in the channel was sent at least this many seconds ago. Otherwise shows the
    /// remaining time.
    static bool CheckSendInterval(CHAT_CHANNEL channel, float seconds, std::string_view caller);
    // Private messages are sent to TargetPrivateUid. If sending fails, an error is shown.
    void RequestSendChat(CHAT_CHANNEL channel, const std::string& content, const QZ::Action<>& onRefused = {});
    void RequestSendChat(CHAT_CHANNEL channel, const AudioClip& clip, int samples);
    std::shared_ptr<QZ::Lumox::ChatMessage> NewChatMessage(CHAT_CHANNEL channel, const std::string& content) const;

    /// The channel's name on the chat server, such as "alliance_17".
    std::string FullChannelStringForJoin(CHAT_CHANNEL channel) const;
    std::string FullChannelStringForSend(CHAT_CHANNEL channel) const;

    /// The latest messages of this session, oldest first.
    static QZ::Lumox::ChatMessages GetChatItemDataList();
    static QZ::Lumox::ChatMessages GetChatItemDataList(CHAT_CHANNEL channel);
    /// Removes private messages and those from blacklisted players.
    static QZ::Lumox::ChatMessages FilterMsg(QZ::Lumox::ChatMessages messages);

private:
    void RegisterChatChannels() { RefreshChannel(true); }
    void OnAllianceAccount(const std::string& path, INodeData& node);
    void LeaveAll();
    Table MakeAttributes(CHAT_CHANNEL channel) const;

    /// The names with which channels were joined. Needed for leaving, when the alliance's id is no longer known.
    std::map<CHAT_CHANNEL, std::string> joinedNames;
};

}  // namespace game
