/*
 * Checks the sample conversions, the AMR codec and the sound files. The codec tests send a tone
 * through and compare its pitch, since a lossy codec doesn't give back the same samples.
 */
#include "platform/chat/AudioWraper.h"

#include "engine/audio/AudioClip.h"
#include "engine/testing/SceneTest.h"
#include "platform/chat/testing/Tone.h"

namespace QZ::AudioWraper {
namespace {

using testing::ElementsAre;

TEST(AudioWraper, ConvertsSamples) {
    // The fraction is cut off: 0.5 * 32767 is 16383.5 and becomes 16383. Values beyond 1 are
    // clamped.
    EXPECT_THAT(ConvertFloatToShort(std::vector{1.0f, -1.0f, 0.5f, 2.0f}), ElementsAre(32767, -32767, 16383, 32767));
    EXPECT_THAT(ConvertShortToFloat(std::vector<int16_t>{32767, 0}), ElementsAre(1, 0));
    // The low byte comes first: 258 is 1 * 256 + 2. On the way back, an odd last byte is ignored.
    EXPECT_EQ(ConvertShortToByteArray(std::vector<int16_t>{258}), "\2\1");
    EXPECT_THAT(ConvertByteArrayToShort("\2\1\3"), ElementsAre(258));
    EXPECT_THAT(ConvertByteArrayToFloat(ConvertFloatToByteArray(std::vector{0.25f, -3.0f}) + "x"),
                ElementsAre(0.25, -3));
    EXPECT_THAT(FetchFirstChannel(std::vector{1.0f, 2.0f, 3.0f, 4.0f}, 2), ElementsAre(1, 3));
}

using SpeechTest = SceneTest;

TEST_F(SpeechTest, StaysRecognisable) {
    const std::vector<int16_t> tone = ConvertFloatToShort(MakeTone(440, 8000));
    const std::string frames = Encode(tone, Mode::MR122, false);
    // A frame takes 160 samples, so 8000 samples make 50 frames.
    EXPECT_EQ(frames.size(), 50 * 32);
    const std::vector<int16_t> heard = Decode(frames);
    EXPECT_EQ(heard.size(), 8000);
    EXPECT_NEAR(GetPitch(ConvertShortToFloat(heard)), 440, 10);
    // One whole frame; the 159 samples left over aren't encoded.
    EXPECT_EQ(Encode(std::span(tone).first(319), Mode::MR122, false).size(), 32);
}

TEST_F(SpeechTest, ReadsFramesOfAllSizes) {
    EXPECT_EQ(Decode("\x7C\x7C").size(), 320) << "empty frames are silence";
    // One byte short of the 32 that this header calls for.
    EXPECT_THROW(Decode("\x3C" + std::string(30, 'x')), std::invalid_argument);
    // 501 frames would give 80,160 samples.
    EXPECT_EQ(Decode(std::string(501, '\x7C'), MAXSAMPLES).size(), 80'000) << "no longer than a message may be";
}

TEST_F(SpeechTest, WritesAndReadsFiles) {
    AudioClip& clip = NewAsset<AudioClip>("tone", 8000, 1, 8000);
    clip.SetSamples(MakeTone(440, 8000));
    const auto reread = [](auto decode, const std::string& file) {
        AudioClip& copy = NewAsset<AudioClip>("copy", 8000, 1, 8000);
        decode(copy, file);
        return GetPitch(copy.GetSamples());
    };
    EXPECT_NEAR(reread(DecodeFromAmrFile, EncodeToAMRFile(clip, Mode::MR122, false)), 440, 10);
    EXPECT_NEAR(reread(DecodeFromWavFile, EncodeToWAVFile(clip)), 440, 2);
}

}  // namespace
}  // namespace QZ::AudioWraper
