/*
 * Turns the server's JSON into chat messages. Parse fills the plain fields first, then ReadLocale
 * and ReadAudio take the rest from the stored json, so that has to be set before they run. Missing
 * fields fall back to defaults, while a value that is no table or a voice that can't be read makes
 * the whole message null. A message owns the audio clip that it creates.
 */
#include "platform/chat/ChatMessage.h"

#include "content/texts/Languages.h"
#include "core/bytes/Encoding.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Asset.h"
#include "engine/audio/AudioClip.h"
#include "engine/base/text/Text.h"
#include "engine/scene/SceneObject.h"
#include "platform/chat/AudioWraper.h"
#include "service/login/LoginManager.h"

#include <algorithm>
#include <arpa/inet.h>

namespace QZ::Lumox {

// The buffer for an IPv6 address has 16 bytes, enough for the 4 of an IPv4 address as well.
// inet_pton returns 1 only for a valid address, so "" fails both tests.
static bool IsAddress(const std::string& text) {
    in6_addr address;
    return inet_pton(AF_INET, text.c_str(), &address) == 1 || inet_pton(AF_INET6, text.c_str(), &address) == 1;
}

ChatMessage::~ChatMessage() {
    // The clip belongs to this message alone, which is why messages can't be copied. Code that
    // keeps the clip must keep the message, too.
    if (audioClip) Destroy(audioClip.Get());
}

std::string ChatMessage::GetChannelType(const std::string& channel) {
    // Without a "_", find gives npos and the whole name is the type: "alliance_17" gives
    // "alliance", "world" stays "world".
    return channel.substr(0, channel.find('_'));
}

std::shared_ptr<ChatMessage> ChatMessage::Parse(const Value& json) {
    if (!json.As<Table>()) {
        Debug::LogError("ChatMessage: a message that is no table is dropped: {0}", json);
        return nullptr;
    }
    auto message = std::make_shared<ChatMessage>();
    ChatMessage& m = *message;
    m.json = json;
    m.channel = Dot::String("channel", json, "");
    m.id = Dot::String("id", json, "");
    m.ip = Dot::String("ip", json, "");
    if (!IsAddress(m.ip)) m.ip.clear();
    // Line breaks vanish without a space: "a\nb" becomes "ab".
    m.text = Replace(Dot::String("text", json, ""), "\n", "");
    m.lower = Dot::String("lower", json, "");
    m.ts = Dot::Long("ts", json, Dot::Long("_ts", json, 0));

    const Table attributes = Dot::Object("attributes", json);
    // The attributes come first, the message's own field is the fallback; the same holds for the
    // name.
    m.uid = Dot::Long("uid", attributes, Dot::Long("uid", json, 0));
    m.name = Dot::String("name", attributes, Dot::String("name", json, ""));
    m.level = Dot::Integer("level", attributes, 0);
    m.channelType = Dot::String("channel_type", attributes, "");
    // The type in the attributes wins over the one in the channel's name.
    if (m.channelType.empty()) m.channelType = GetChannelType(m.channel);
    m.vipLevel = Dot::Integer("vip_level", attributes, 0);
    m.icon = Dot::Integer("head_icon", attributes, 0);
    m.quality = Dot::Integer("quality", attributes, 0);
    m.battleRating = Dot::Integer("battle_rating", attributes, 0);
    m.allianceName = Dot::String("alliance_name", attributes, "");
    m.privateUid = Dot::Long("private_uid", attributes, 0);
    m.privateName = Dot::String("private_name", attributes, "");
    m.isAudio = Dot::Bool("is_audio", attributes, false);
    m.ReadLocale();
    try {
        // Anything thrown while reading the voice drops the message, and with it a clip that was
        // already made.
        if (m.isAudio) m.ReadAudio();
    } catch (const std::exception& error) {
        Debug::LogError("ChatMessage.Parse: the voice of message {0} can't be read: {1}", m.id, error.what());
        return nullptr;
    }
    return message;
}

void ChatMessage::ReadLocale() {
    // "pt_br" and "pt-BR" both end up as "pt" and "BR" in the lookups below.
    std::vector<std::string> parts = Split(Replace(Dot::String("locale", json, ""), "_", "-"), '-');
    std::erase(parts, "");
    // Leaves the defaults, English and USA.
    if (parts.empty()) return;
    const auto known =
        std::ranges::find(Symbols::LanguageCode, ToLower(parts[0]), [](auto& entry) { return entry.first; });
    if (known != std::end(Symbols::LanguageCode)) {
        language = known->second;
        // Only a first guess: a known country in the second part replaces it, an unknown one
        // leaves it.
        country = Localizer::GetDefaultCountry(language);
    }
    if (parts.size() < 2) return;
    const auto place =
        std::ranges::find(Symbols::CountryCode, ToUpper(parts[1]), [](auto& entry) { return entry.first; });
    if (place != std::end(Symbols::CountryCode)) country = place->second;
}

void ChatMessage::ReadAudio() {
    const Table audio = Dot::Object("attributes.audio", json);
    const std::string data = Encoding::FromBase64String(Dot::String("data", audio, ""));
    std::vector<float> samples;
    int channels = 1;
    int frequency = AudioWraper::FREQUENCY;
    if (Dot::String("format", audio, "") == "amr") {
        // The format brings no channel count or rate of its own here, so the mono and FREQUENCY
        // defaults from above stay.
        samples = AudioWraper::ConvertShortToFloat(AudioWraper::Decode(data, AudioWraper::MAXSAMPLES));
    } else {
        samples = AudioWraper::ConvertByteArrayToFloat(data);
        channels = Dot::Integer("channels", audio, 0);
        frequency = Dot::Integer("frequency", audio, 0);
        // Must come before the division by channels below.
        if (channels <= 0) throw std::invalid_argument("it has no channels");
        // The message may announce more samples than it holds.
        const int64_t frames =
            std::clamp<int64_t>(Dot::Integer("lengthSamples", audio, 0), 0, samples.size() / channels);
        // With 10 samples in 2 channels, an announced length of 7 is cut to 5 frames and all 10
        // stay; a length of 3 keeps 6 samples. A missing or negative length gives an empty clip.
        samples.resize(frames * channels);
    }
    AudioClip& clip =
        NewAsset<AudioClip>(Dot::String("name", audio, ""), int(samples.size()) / channels, channels, frequency);
    // Stored before the samples are set, so that the destructor also removes the clip if
    // SetSamples throws.
    audioClip = &clip;
    clip.SetSamples(samples);
}

int64_t ChatMessage::GetTargetId() const {
    // If player 5 writes to player 9, uid is 5 and privateUid is 9: player 5 gets 9 here, and
    // player 9 gets 5.
    return LoginManager::Instance().LocalUserId() == Id(uid) ? privateUid : uid;
}

}  // namespace QZ::Lumox
