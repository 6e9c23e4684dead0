/*
 * Checks how a chat message is built from server data and when it is refused. Parse feeds JSON
 * text to ChatMessage::Parse, while ParseVoice wraps raw sound bytes in the table that a voice
 * message has. The tests then read the fields of the result. Refused messages come back as nullptr
 * and leave an error, which TakeErrors collects at the end of a test.
 */
#include "platform/chat/ChatMessage.h"

#include "core/bytes/Encoding.h"
#include "core/json/JSON.h"
#include "engine/audio/AudioClip.h"
#include "platform/chat/AudioWraper.h"
#include "platform/testing/PlatformTest.h"

namespace QZ::Lumox {
namespace {

using testing::SizeIs;

class ChatMessageTest : public PlatformTest {
protected:
    static std::shared_ptr<ChatMessage> Parse(const std::string& json) { return ChatMessage::Parse(JSON::Parse(json)); }
    // The bytes travel as base64 under "data"; form adds the fields that describe them, such as
    // the format or the number of channels.
    static std::shared_ptr<ChatMessage> ParseVoice(const std::string& data, const Table& form) {
        Table audio{{"data", Encoding::ToBase64String(data)}};
        for (const auto& [name, value] : form) audio.Set(name, value);
        return ChatMessage::Parse(Table{{"attributes", Table{{"is_audio", true}, {"audio", audio}}}});
    }
};

TEST_F(ChatMessageTest, AttributesOfTheSenderComeFirst) {
    // Where a field stands both outside and inside "attributes", the inner one must win: uid 7
    // over 5. The line break in the text is dropped.
    const auto message = Parse(R"({"id": "m1", "channel": "alliance_17", "ip": "10.0.0.1", "text": "a\nb", "uid": 5,
        "name": "X", "_ts": 100, "ts": 200, "attributes": {"uid": 7, "name": "Tom", "level": 3, "private_uid": 42}})");
    EXPECT_EQ(message->channelType, "alliance");
    EXPECT_EQ(message->ip, "10.0.0.1");
    EXPECT_EQ(message->text, "ab");
    EXPECT_EQ(message->uid, 7);
    EXPECT_EQ(message->name, "Tom");
    EXPECT_EQ(message->ts, 200);
    EXPECT_EQ(message->GetTargetId(), 7);
    // The target of another player's message is its sender, 7. Once the local user is the sender,
    // it is private_uid, 42.
    message->uid = LoginManager::Instance().LocalUserId().Value();
    EXPECT_EQ(message->GetTargetId(), 42);

    // Without attributes the outer uid counts, "_ts" stands in for a missing "ts", and an ip that
    // is no address is left empty.
    const auto plain = Parse(R"({"uid": 5, "_ts": 100, "ip": "here"})");
    EXPECT_EQ(plain->uid, 5);
    EXPECT_EQ(plain->ts, 100);
    EXPECT_EQ(plain->ip, "");
    EXPECT_FALSE(*plain == *Parse("{}")) << "none has an id";
    EXPECT_TRUE(*message == *Parse(R"({"id": "m1"})"));
    EXPECT_EQ(ChatMessage::Parse("text"), nullptr);
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("ChatMessage: a message that is no table is dropped: text"));
}

TEST_F(ChatMessageTest, KnowsTheSendersLanguageAndCountry) {
    // Both separators and small letters are understood. An unknown language becomes English
    // without losing a known country, as "xx-br" shows.
    const std::tuple<std::string, Language, Country> cases[] = {{"fr_CA", Language::French, Country::Canada},
                                                                {"de", Language::German, Country::Germany},
                                                                {"xx-YY", Language::English, Country::USA},
                                                                {"", Language::English, Country::USA},
                                                                {"xx-br", Language::English, Country::Brazil}};
    for (const auto& [locale, language, country] : cases) {
        const auto message = ChatMessage::Parse(Table{{"locale", locale}});
        EXPECT_EQ(message->language, language) << locale;
        EXPECT_EQ(message->country, country) << locale;
    }
}

TEST_F(ChatMessageTest, ReadsVoicesNoLongerThanTheyAre) {
    // The message is a temporary and is gone after this statement. The Ref doesn't keep the clip
    // alive, so it is empty a frame later.
    const Ref<AudioClip> clip = ParseVoice(std::string(3, '\x7C'), {{"format", "amr"}})->audioClip;
    RunFrame(0);
    EXPECT_FALSE(clip) << "goes with its message";
    EXPECT_EQ(ParseVoice(std::string(3, '\x7C'), {{"format", "amr"}})->audioClip->GetFrameCount(), 480);

    const std::string samples = AudioWraper::ConvertFloatToByteArray(std::vector{0.1f, 0.2f, 0.3f, 0.4f});
    // The stated length is far beyond the data. Four samples over two channels make 2 frames, and
    // that is the length the clip must get.
    const auto voice = ParseVoice(samples, {{"lengthSamples", 2'000'000'000}, {"channels", 2}, {"frequency", 8000}});
    EXPECT_EQ(voice->audioClip->GetFrameCount(), 2);

    EXPECT_EQ(ParseVoice(samples, {{"lengthSamples", 4}}), nullptr) << "without channels";
    EXPECT_EQ(ParseVoice("\x3C", {{"format", "amr"}}), nullptr) << "cut short";
    EXPECT_EQ(Parse(R"({"attributes": {"is_audio": true, "audio": {"format": "amr", "data": "?"}}})"), nullptr);
    EXPECT_THAT(TakeErrors(), SizeIs(3));
}

}  // namespace
}  // namespace QZ::Lumox
