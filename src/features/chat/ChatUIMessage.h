#pragma once

#include "platform/chat/ChatMessage.h"
#include "platform/chat/ChatRule.h"

namespace game {

/// Formats a chat message for display. The sender's markup is shown as plain text, except for complete links. The
/// game's own announcements keep theirs.
class ChatUIMessage {
public:
    static constexpr char AudioColor[] = "FFF4D6FF";
    static constexpr char TextColor[] = "FFFFFFFF";

    explicit ChatUIMessage(std::shared_ptr<QZ::Lumox::ChatMessage> message);

    std::shared_ptr<QZ::Lumox::ChatMessage> Message;
    CHAT_CHANNEL Channel;
    std::string ChannelSpriteName;

    /// Emoticon codes like "#7" are kept, and links like "[url=chat:///hero?id=7]Ann[/url]" are shown by their name.
    std::string GetText() const;
    /// The text with blanks after a short one, so that its bubble isn't too narrow.
    std::string GetBubbleString() const;
    bool IsEmoticon() const { return Message->text.starts_with('#'); }
    int32_t GetLevel() const { return Message->level; }
    std::string GetVipLevelString() const { return ConvertVipLevel(Message->vipLevel); }
    /// The level's digits as inline sprites. A negative level is shown as 0.
    static std::string ConvertVipLevel(int32_t level);
    static std::string GetDigitSprite(int digit);

    std::string GetLeftTitleString() const;
    std::string GetRightTitleString() const { return GetLeftTitleString(); }
    std::string GetNameString() const;
    std::string GetPreviewString() const;

    std::string GetAudioDurationString() const;
    // Invisible digits, whose number determines the width of the voice bubble. Longer clips have more of them.
    std::string GetLeftAudioString() const;
    std::string GetRightAudioString() const { return GetLeftAudioString() + "[-]"; }

private:
    bool IsFromPlayer() const { return Message->uid > 0; }
    /// True for a line that this client has added. All messages of the chat server have an id.
    bool IsAnnouncement() const { return Message->id.empty() && !IsFromPlayer(); }
    float GetAudioLength() const;
};

}  // namespace game
