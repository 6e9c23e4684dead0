#pragma once

#include "core/util/Symbols.h"
#include "engine/base/Ref.h"
#include "engine/base/Value.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class AudioClip;
}

namespace QZ::Lumox {

/// A text or voice message of a chat channel.
class ChatMessage {
public:
    ChatMessage() = default;
    ChatMessage(const ChatMessage&) = delete;
    /// Destroys the audio clip, too.
    ~ChatMessage();

    std::string channel;
    /// Empty for lines that this client has added itself.
    std::string id;
    /// The sender's address in the network, or "".
    std::string ip;
    int64_t uid = 0;
    std::string name;
    int32_t level = 0;
    QZ::Language language = Language::English;
    QZ::Country country = Country::USA;
    std::string text;
    std::string lower;
    /// The receiver of a private message.
    int64_t privateUid = 0;
    std::string privateName;
    /// The server's time, in seconds since 1970.
    int64_t ts = 0;
    bool isAudio = false;
    Ref<AudioClip> audioClip;
    /// The player has heard it.
    bool isRead = false;
    /// "world", "alliance", "team", "private" or "system".
    std::string channelType;
    int32_t vipLevel = 0;
    int32_t icon = 0;
    int32_t quality = 0;
    int32_t battleRating = 0;
    std::string allianceName;
    /// As the server has sent it.
    Value json;

    /// Null, with an error line, when it can't be read.
    static std::shared_ptr<ChatMessage> Parse(const Value& json);
    /// The part of a channel's name before the first "_".
    static std::string GetChannelType(const std::string& channel);

    /// The other player of a private conversation.
    int64_t GetTargetId() const;

    /// Compares the server's ids. A line without an id equals only itself.
    bool operator==(const ChatMessage& other) const { return this == &other || (!id.empty() && id == other.id); }

private:
    void ReadLocale();
    void ReadAudio();
};

using ChatMessages = std::vector<std::shared_ptr<ChatMessage>>;

}  // namespace QZ::Lumox
