#pragma once

#include "features/chat/ChatRule.h"
#include "platform/chat/ChatMessage.h"

namespace game {

/// A chat message as the rows show it. In all of its texts, markup of the sender's is shown as it was written, except
/// for whole links.
class ChatUIMessage {
public:
    static constexpr char AudioColor[] = "FFF4D6FF";
    static constexpr char TextColor[] = "FFFFFFFF";

    explicit ChatUIMessage(std::shared_ptr<QZ::Lumox::ChatMessage> message);

    std::shared_ptr<QZ::Lumox::ChatMessage> Message;
    CHAT_CHANNEL Channel;
    std::string ChannelSpriteName;

    /// Emoticon codes such as "#7" stay intact, and links such as "[url=chat:///hero?id=7]Ann[/url]" show their name.
    std::string GetText() const;
    bool IsEmoticon() const { return Message->text.starts_with('#'); }
    int32_t GetLevel() const { return Message->level; }
    std::string GetVipLevelString() const { return ConvertVipLevel(Message->vipLevel); }
    /// The digits as inline sprites; a negative level counts as 0.
    static std::string ConvertVipLevel(int32_t level);
    static std::string GetDigitSprite(int digit);

    std::string GetLeftTitleString() const;
    std::string GetRightTitleString() const { return GetLeftTitleString(); }
    std::string GetNameString() const;
    std::string GetPreviewString() const;

    std::string GetAudioDurationString() const;
    // Invisible digits that make a voice bubble as wide as its clip is long.
    std::string GetLeftAudioString() const;
    std::string GetRightAudioString() const { return GetLeftAudioString() + "[-]"; }

private:
    bool IsFromPlayer() const { return Message->uid > 0; }
    float GetAudioLength() const;
};

}  // namespace game
