/*
 * Tests sound from mixing up to events and recording. The mixer is tested alone with voices made
 * by hand, sources, events and the pretended microphone by stepping frames, and the system's
 * devices through SDL's disk driver, where one file stands for both speakers and microphone.
 */
#include "engine/assets/Resources.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Microphone.h"
#include "engine/audio/Mixer.h"
#include "engine/audio/Sounds.h"
#include "engine/base/system/Files.h"
#include "engine/testing/Environment.h"
#include "engine/testing/SceneTest.h"

#include <SDL.h>
#include <filesystem>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// At the mixer's own rate a voice moves on by one whole frame per output frame, so its samples
// arrive without interpolation.
std::shared_ptr<Voice> NewVoice(std::vector<float> samples, int channels = 1) {
    auto voice = std::make_shared<Voice>();
    voice->samples = std::make_shared<std::vector<float>>(std::move(samples));
    voice->channels = channels;
    voice->frequency = Mixer::kFrequency;
    return voice;
}

TEST(MixerTest, AddsUpVoicesInStereo) {
    Mixer mixer;
    std::vector<float> output(8);
    const auto left = NewVoice({0.5f, 0, 0.5f, 0.25f}, 2);
    const auto slow = NewVoice({0, 0.4f});
    // Half the rate moves the voice by half a frame each time: positions 0, 0.5, 1 and 1.5 give 0,
    // 0.2, 0.4 and 0.2. The last one lies between the second sample and the first, because the
    // voice loops.
    slow->frequency /= 2;
    slow->loops = true;
    mixer.Add(left);
    mixer.Add(slow);
    mixer.Mix(output);
    EXPECT_THAT(output,
                testing::Pointwise(testing::FloatNear(1e-6f), {0.5f, 0.f, 0.7f, 0.45f, 0.4f, 0.4f, 0.2f, 0.2f}));

    // The loop starts over here and now gives 0, 0.1, 0.2 and 0.1. The new voice adds 0.9 and then
    // -2, whose sum of -1.9 is clamped to -1. The first voice had only two frames and was dropped
    // during the first mix.
    slow->volume = 0.5f;
    mixer.Add(NewVoice({0.9f, -2}));
    mixer.Mix(output);
    EXPECT_THAT(output,
                testing::Pointwise(testing::FloatNear(1e-6f), {0.9f, 0.9f, -1.f, -1.f, 0.2f, 0.2f, 0.1f, 0.1f}));
    // A stopped voice is dropped before it adds a sample, and the others have run out, so the
    // output is silent.
    slow->isStopped = true;
    mixer.Mix(output);
    EXPECT_THAT(output, testing::Each(0));
}

class SoundTest : public SceneTest {};

TEST_F(SoundTest, ASourceEndsWithItsClipInRealTime) {
    auto& source = SceneObject::Create("radio").Add<AudioSource>();
    source.Play();
    EXPECT_FALSE(source.IsPlaying()) << "it has nothing to play";
    source.clip = &NewAsset<AudioClip>("news", 8000, 1, 8000);
    // One second of sound at double speed lasts 0.5 seconds: it still plays after 0.4 and is over
    // after 0.6.
    source.pitch = 2;
    source.Play();
    // The end is compared with RealTime(), so a scale of 0 must not hold it up.
    GetClock().scale = 0;
    RunFrame(0.4f);
    EXPECT_TRUE(source.IsPlaying());
    RunFrame(0.2f);
    EXPECT_FALSE(source.IsPlaying());

    source.loops = true;
    source.Play();
    RunFrame(100);
    EXPECT_TRUE(source.IsPlaying());
    // Only stopping ends a loop; here OnDisabled() does it.
    source.GetSceneObject().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundTest, EventsPlayWhatAnswersToThem) {
    SceneObject& audio = SceneObject::Create("Audio");
    SceneObject& group = SceneObject::Create("SFX", &audio);
    group.Add<SoundGroup>();
    SceneObject& bank = SceneObject::Create("sword_sounds(Clone)");
    auto& source = bank.Add<AudioSource>();
    source.event = "SFX/Sword/Hit";
    source.clip = &NewAsset<AudioClip>("hit", 8000, 1, 8000);
    // The path is split into "Audio" and its child "SFX", and the bank loses its "(Clone)".
    LoadSoundBank(bank, "Audio_SFX");
    EXPECT_EQ(SceneObject::FindInScene("Audio/SFX/sword_sounds"), &bank);

    EXPECT_TRUE(PostSound("SFX/Sword/Hit", SoundAction::Play, &audio));
    EXPECT_TRUE(IsSoundPlaying("SFX/Sword/Hit"));
    EXPECT_TRUE(PostSound("SFX/Sword/Hit", SoundAction::Stop));
    EXPECT_FALSE(IsSoundPlaying("SFX/Sword/Hit"));
    // Neither a source nor a clip answers to this event, but it still counts as posted.
    EXPECT_TRUE(PostSound("SFX/Nobody/Knows"));
    EXPECT_FALSE(PostSound(""));
    EXPECT_THAT(TakePostedSounds(), ElementsAre("SFX/Sword/Hit at Audio", "stop SFX/Sword/Hit", "SFX/Nobody/Knows"));

    // The source still exists, so the refusal comes from the switch alone, and nothing is noted as
    // posted.
    SetHasSound(false);
    EXPECT_FALSE(PostSound("SFX/Sword/Hit"));
    EXPECT_THAT(TakePostedSounds(), IsEmpty());
}

TEST_F(SoundTest, TriggersPostByThemselves) {
    SceneObject& object = SceneObject::Create("fire");
    // The fields are filled in while the object is inactive, so the triggers first report with
    // their event and moment in place.
    object.SetActive(false);
    for (const SoundMoment moment : {SoundMoment::Enabled, SoundMoment::Disabled}) {
        auto& trigger = object.Add<SoundTrigger>();
        trigger.event = "Ambience/Fire";
        trigger.moment = moment;
        trigger.action = moment == SoundMoment::Enabled ? SoundAction::Play : SoundAction::Stop;
    }
    object.SetActive(true);
    EXPECT_THAT(TakePostedSounds(), ElementsAre("Ambience/Fire at fire"));
    object.SetActive(false);
    EXPECT_THAT(TakePostedSounds(), ElementsAre("stop Ambience/Fire at fire"));
}

/// SDL can write what would be heard into a file, and hear what stands in one.
class SystemSoundTest : public SoundTest {
protected:
    SystemSoundTest() {
        ResetGlobals();
        // The members are initialised before this body runs, so SDL already finds its drivers in
        // the environment. PlayAloud() stays silent unless video is initialised.
        EXPECT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0) << SDL_GetError();
    }
    ~SystemSoundTest() override {
        ResetGlobals();
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    std::vector<float> ReadSamples() const {
        const std::string bytes = ReadFile(file).value_or("");
        // The division rounds down, which leaves out a sample that is only partly written at the
        // end of the file.
        std::vector<float> samples(bytes.size() / sizeof(float));
        std::copy_n(bytes.data(), samples.size() * sizeof(float), reinterpret_cast<char*>(samples.data()));
        return samples;
    }

    // Must stand before the environment members, which take its path when they are initialised in
    // this order.
    const std::filesystem::path file = std::filesystem::temp_directory_path() / "sound";
    const Environment display{"SDL_VIDEODRIVER", "dummy"};
    const Environment driver{"SDL_AUDIODRIVER", "disk"};
    const Environment speakers{"SDL_DISKAUDIOFILE", file.c_str()};
    const Environment microphone{"SDL_DISKAUDIOFILEIN", file.c_str()};
};

TEST_F(SystemSoundTest, AClipReachesTheSpeakersWithTheVolumeOfItsGroup) {
    AddAssetFolder(TESTDATA);
    SceneObject::Create("UI").Add<SoundGroup>().volume = 0.5f;
    PostSound("UI/Click");
    // A sample of 0.5 at the group's volume of 0.5 gives 0.25. The system's thread writes the file
    // at its own pace, so frames run until enough has arrived.
    RunFramesUntil([&] { return std::ranges::count(ReadSamples(), 0.25f) > 1000; });
}

TEST_F(SystemSoundTest, TheMicrophoneIsHeard) {
    const std::vector<float> spoken(100'000, 0.5f);
    ASSERT_TRUE(WriteFile(file, {reinterpret_cast<const char*>(spoken.data()), spoken.size() * sizeof(float)}));
    ASSERT_FALSE(GetMicrophones().empty());
    AudioClip* clip = StartRecording("", 1, 8000);
    ASSERT_TRUE(clip);
    // The position is the next frame to be written, so above 1000 means that frame 1000 is filled.
    RunFramesUntil([] { return GetRecordingPosition("") > 1000; });
    EXPECT_EQ(clip->GetSamples()[1000], 0.5f);
}

TEST_F(SoundTest, TheMicrophoneFillsAClipAndStops) {
    EXPECT_THAT(GetMicrophones(), IsEmpty());
    EXPECT_EQ(StartRecording("", 1, 8000), nullptr);
    PretendTone(1000);
    ASSERT_THAT(GetMicrophones(), ElementsAre("Tone"));
    AudioClip* clip = StartRecording("Tone", 1, 8000);
    ASSERT_TRUE(clip);
    RunFrame(0.25f);
    EXPECT_EQ(GetRecordingPosition("Tone"), 2000);
    // A tone of 1000 Hz at 8000 frames per second repeats every 8 frames, with its peak at frame
    // 2. Frame 2002 would be a peak too, so its 0 shows that recording has only reached 2000.
    EXPECT_NEAR(clip->GetSamples()[2], 1, 1e-6f);
    EXPECT_EQ(clip->GetSamples()[2002], 0);
    RunFrame(1);
    EXPECT_FALSE(IsRecording("Tone"));
    // 7998 is 6 more than a multiple of 8, the lowest point of the wave.
    EXPECT_NEAR(clip->GetSamples()[7998], -1, 1e-6f);

    clip = StartRecording("Tone", 1, 8000, true);
    RunFrame(1.25f);
    // 1.25 seconds are 10000 frames; after the clip's 8000, the other 2000 went to its start.
    EXPECT_EQ(GetRecordingPosition("Tone"), 2000);
    StopRecording("Tone");
    EXPECT_EQ(GetRecordingPosition("Tone"), 0);
}

}  // namespace
}  // namespace engine
