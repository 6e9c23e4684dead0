/*
 * Builds the markup strings that chat bubbles, titles and previews show for one message. The
 * constructor derives the channel and its badge from the message, and the getters compute their
 * strings anew on each call. GetText decides which markup survives, and the bubble and preview
 * strings build on its result.
 */
#include "features/chat/ChatUIMessage.h"

#include "content/texts/Localizer.h"
#include "engine/audio/AudioClip.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Text.h"
#include "engine/base/text/Utf16.h"
#include "engine/ui/text/SymbolText.h"

#include <cmath>

namespace game {

ChatUIMessage::ChatUIMessage(std::shared_ptr<QZ::Lumox::ChatMessage> message)
    : Message(std::move(message)),
      Channel(ChatRule::STR2CHANNEL(Message->channelType)),
      ChannelSpriteName(ChatRule::CHANNEL2ICON(Channel)) {}

/// Escapes markup, but keeps emoticon codes, which the label replaces.
static std::string EscapeExceptEmoticons(std::string_view written) {
    // Everything is escaped first, and then the escaped form of "#" is turned back, so codes like
    // "#7" survive while other markup stays harmless text.
    return Replace(SymbolText::Escape(written), SymbolText::Escape("#"), "#");
}

std::string ChatUIMessage::GetText() const {
    if (IsAnnouncement()) return Message->text;
    constexpr std::string_view kLinkEnd = "[/url]";
    std::string shown;
    std::string_view rest = Message->text;
    while (true) {
        // Each search starts where the previous one ended. If one finds nothing, its npos makes
        // the later ones return npos too, so a single check of linkEnd covers all three.
        const size_t link = rest.find("[url=");
        const size_t addressEnd = rest.find(']', link);
        const size_t linkEnd = rest.find(kLinkEnd, addressEnd);
        // Escape a link without an end, because it would hide the text after it.
        if (linkEnd == rest.npos) return shown + EscapeExceptEmoticons(rest);

        const size_t name = addressEnd + 1;
        // Markup in the name is removed, not escaped: "[ff0000]Ann" becomes "Ann".
        const auto plainName = SymbolText::StripSymbols(ToUtf16(rest.substr(name, linkEnd - name)));
        shown += EscapeExceptEmoticons(rest.substr(0, link));
        shown += rest.substr(link, name - link);
        shown += EscapeExceptEmoticons(ToUtf8(plainName));
        shown += kLinkEnd;
        rest.remove_prefix(linkEnd + kLinkEnd.size());
    }
}

std::string ChatUIMessage::GetBubbleString() const {
    constexpr size_t kShortLength = 7;
    constexpr std::string_view kBlanks = "\u3000\u3000\u3000";
    // Counted in UTF-16 units, because a Chinese character takes three bytes in UTF-8 but should
    // count as one.
    const bool isShort = !IsEmoticon() && ToUtf16(Message->text).size() <= kShortLength;
    return isShort ? GetText().append(kBlanks) : GetText();
}

std::string ChatUIMessage::GetDigitSprite(int digit) {
    static constexpr std::array kNames{"Ling", "Yi", "Er", "San", "Si", "Wu", "Liu", "Qi", "Ba", "Jiu"};
    return std::string("Maininterface_Font_Chat_") + kNames.at(digit);
}

std::string ChatUIMessage::ConvertVipLevel(int32_t level) {
    std::string sprites;
    // Level 12 gives the sprites for 1 and 2. Without the max, a minus sign would be taken for a
    // digit, and GetDigitSprite would throw.
    for (const char digit : ToText(std::max(level, 0))) sprites += "${" + GetDigitSprite(digit - '0') + "}";
    return sprites;
}

std::string ChatUIMessage::GetLeftTitleString() const {
    const std::string name = SymbolText::Escape(Message->name);
    if (Channel == CHAT_CHANNEL::CHAT_CHANNEL_PRIVATE) return name;
    return Format("[{0}]{1}[-]", IsFromPlayer() ? "FFFFFFFF" : "FE0000FF", name);
}

std::string ChatUIMessage::GetNameString() const {
    if (Message->name.empty()) return "[00000000]0[-]";
    return Format("[00000000][{0}][\r{1}\r][-][-]", IsFromPlayer() ? "42C2F3FF" : "ff0000ff",
                  SymbolText::Escape(Message->name));
}

std::string ChatUIMessage::GetPreviewString() const {
    if (Message->isAudio)
        return Format("{0}[{1}]{2}", GetNameString(), AudioColor, QZ::Localizer::GetString("ID_CHAT_AUDIO_TIPS"));
    if (IsEmoticon()) return Format("[{0}]{1}", TextColor, GetText());
    return Format("{0}[{1}]{2}", GetNameString(), TextColor, GetText());
}

float ChatUIMessage::GetAudioLength() const {
    return Message->isAudio && Message->audioClip ? Message->audioClip->GetLength() : 0;
}

std::string ChatUIMessage::GetAudioDurationString() const {
    return QZ::Localizer::Format("ID_CHAT_AUDIO_SECONDS", int32_t(std::ceil(GetAudioLength())));
}

std::string ChatUIMessage::GetLeftAudioString() const {
    // Two digits per second, from 2 to 10: a clip of 1.3 s gives 2.6, rounded up to 3, and from 5
    // s on the width stays the same.
    const auto digits = size_t(std::ceil(std::clamp(2 * GetAudioLength(), 2.f, 10.f)));
    return "[FFFFFF00]" + std::string(digits, '0');
}

}  // namespace game
