/*
 * Follows the game's sounds through the list of posted events, where a stop reads "stop " and the
 * path, and a sound with a parent ends in " at " and its name. The first tests call the static
 * methods directly. The dungeon tests add a player and a listener component, then drive zones,
 * fights and events while frames pass. The last ones cover components that bring their own sounds.
 * TakePostedSounds also empties the list, so each check sees what came after the one before.
 */
#include "shell/audio/CorvaneAudio.h"

#include "engine/audio/Sounds.h"
#include "engine/base/Describe.h"
#include "engine/stage/animation/Animator.h"
#include "engine/testing/SceneTest.h"
#include "shell/audio/EnvironmentHelper.h"
#include "shell/audio/SoundTriggers.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/GameStateEvents.h"
#include "shell/events/LevelEvents.h"
#include "shell/hooks/MineHooks.h"
#include "shell/hooks/PlayerHooks.h"
#include "shell/settings/UserData.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class CorvaneAudioTest : public engine::SceneTest {
protected:
    static void Enter(eGameState state) {
        // The lambda holds a copy of the state, since the hook is called after this method has
        // returned.
        GetGameStateHooks().getState = [=] { return std::optional(state); };
    }
};

TEST_F(CorvaneAudioTest, SwitchesSilenceStartsByNameOnly) {
    UserData::Instance().AudioEnabled = false;
    UserData::Instance().BGMusicEnabled = false;
    EXPECT_FALSE(CorvaneAudio::PostEvent("UI_General_ButtonClick"));
    EXPECT_FALSE(CorvaneAudio::PostEvent("MUS/CombatView/Demo"));
    EXPECT_THAT(TakePostedSounds(), IsEmpty());

    // Stops pass even while the switch is off, so that a sound already playing can be ended.
    EXPECT_TRUE(CorvaneAudio::PostEvent("UI_General_ButtonClick", false));
    // The path contains "UI", but events given by number don't ask the switches.
    EXPECT_TRUE(CorvaneAudio::PostEvent(eSoundEvent::SFX_UI_ButtonClick));
    EXPECT_TRUE(CorvaneAudio::PostEvent("Music_OW_Main"));
    EXPECT_THAT(TakePostedSounds(), ElementsAre("stop UI/General/ButtonClick", "SFX/UI/ButtonClick", "Music/OW/Main"));
}

TEST_F(CorvaneAudioTest, NumbersStandForNames) {
    EXPECT_EQ(CorvaneAudio::EventString(eSoundEvent(44200)), "DLG/common");
    EXPECT_FALSE(CorvaneAudio::PostEvent(eSoundEvent::None));
    // 999 has no name: EventString logs the one error expected below, and nothing is posted. None
    // above logs nothing.
    EXPECT_FALSE(CorvaneAudio::PostEvent(eSoundEvent(999)));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("could not find a match for: 999")));
}

TEST_F(CorvaneAudioTest, OnePieceOfMusicPlaysAtATime) {
    CorvaneAudio::PostGlobalMusicEvent("Music/City", true);
    // The same name again posts nothing, so the list below has a single start of the city's music.
    CorvaneAudio::PostGlobalMusicEvent("Music/City", true);
    CorvaneAudio::PostGlobalMusicEvent("Music/Mine", true);
    EXPECT_THAT(TakePostedSounds(), ElementsAre("Music/City", "stop Music/City", "Music/Mine"));

    const std::string paused = CorvaneAudio::StopMusic();
    EXPECT_EQ(paused, "Music/Mine");
    CorvaneAudio::ResumeMusic(paused);
    // Ignored, because the mine's music has filled the slot again.
    CorvaneAudio::ResumeMusic("Music/City");
    EXPECT_THAT(TakePostedSounds(), ElementsAre("stop Music/Mine", "Music/Mine"));
}

/// A dungeon with the player in it, who may be in a fight.
class DungeonAudioTest : public CorvaneAudioTest {
protected:
    DungeonAudioTest() {
        Enter(eGameState::Dungeon);
        // The hooks must be in place before InitLocalPlayer, which asks for the player at once.
        // The fight hook reads isAttacked anew on each call, so a test can start and end a fight
        // by setting it.
        GetPlayerHooks().getLocalPlayer = [this] { return &player; };
        GetPlayerHooks().isAttacked = [this](SceneObject&) { return isAttacked; };
        ears.Add<CorvaneAudio>();
        CorvaneAudio::InitLocalPlayer();
    }
    bool isAttacked = false;
    SceneObject& player = SceneObject::Create("player");
    SceneObject& ears = SceneObject::Create("ears");
};

TEST_F(DungeonAudioTest, MusicFollowsTheFight) {
    isAttacked = true;
    // The fight asks for Medium in these frames, but without a zone there is no name to build, so
    // the request waits, as does the sting.
    RunFrames(2, 0.25f);
    CorvaneAudio::TryPostIntroSting();
    EXPECT_THAT(TakePostedSounds(), IsEmpty()) << "nobody knows yet where the player is";

    // The zone releases what waited: first the music, then the sting. The ambience follows last.
    CorvaneAudio::OnZoneChanged(eEnvironmentType::Cave, nullptr);
    EXPECT_THAT(TakePostedSounds(),
                ElementsAre("Music/Level/Cave/Medium", "Music/Level/Cave/IntroSting", "Ambience/Level/Cave"));

    isAttacked = false;
    // This makes 0.25 seconds of calm, less than the 0.5 after which a fight is over. The four
    // frames below go past that.
    RunFrames(2, 0.125f);
    EXPECT_THAT(TakePostedSounds(), IsEmpty());
    // The stinger comes once: the music is Low from then on, and the end of a fight is looked for
    // at Medium alone.
    RunFrames(4, 0.125f);
    EXPECT_THAT(TakePostedSounds(),
                ElementsAre("stop Music/Level/Cave/Medium", "Music/Level/Cave/Low", "SFX/Stinger/Win"));

    CorvaneAudio::ResetDungeonAudio();
    EXPECT_THAT(TakePostedSounds(), ElementsAre("stop Music/Level/Cave/Low", "stop Ambience/Level/Cave"));
}

TEST_F(DungeonAudioTest, NothingDisturbsTheMostExcitingMusic) {
    CorvaneAudio::OnZoneChanged(eEnvironmentType::Crypt, nullptr);
    // The zone has started Low before this. High takes its place, and the list is emptied so that
    // later changes would stand out.
    CorvaneAudio::PostDungeonMusicSoundEvent(eDungeonMusicLevel::High);
    TakePostedSounds();
    // Aggro, a new target and a running fight each would raise Low to Medium, but none of them may
    // replace High.
    EventManager::Raise(SpawnerEnemiesAggroEvent(nullptr, true));
    EventManager::Raise(TargetChangedEvent{.newTarget = &player});
    isAttacked = true;
    RunFrames(5, 0.5f);
    EXPECT_THAT(TakePostedSounds(), IsEmpty());
}

TEST_F(DungeonAudioTest, AmbienceStaysForAWhile) {
    CorvaneAudio::OnZoneChanged(eEnvironmentType::Cave, nullptr);
    TakePostedSounds();
    RunFrames(1, 1);
    // One second after the Cave began is less than the threshold of 1.8, so the ambience stays.
    // The same call after two seconds gets through.
    CorvaneAudio::OnZoneChanged(eEnvironmentType::Crypt, nullptr);
    EXPECT_THAT(TakePostedSounds(), IsEmpty());
    RunFrames(1, 1);
    CorvaneAudio::OnZoneChanged(eEnvironmentType::Crypt, nullptr);
    // Looks at the last event alone, since the end of the Cave's ambience is posted before it.
    EXPECT_EQ(TakePostedSounds().back(), "Ambience/Level/Crypt");
}

TEST_F(DungeonAudioTest, StepsSoundLikeTheGround) {
    SceneObject& other = SceneObject::Create("other");
    CorvaneAudio::OnGroundTypeChanged(player, "Grass");
    // No eGroundType has this name, so the player's ground remains Grass.
    CorvaneAudio::OnGroundTypeChanged(player, "Lava");
    CorvaneAudio::OnGroundTypeChanged(other, "Sand");
    CorvaneAudio::PostFootstepEvent(player);
    // This object has a known ground, too, but it isn't the player.
    CorvaneAudio::PostFootstepEvent(other);
    EXPECT_THAT(TakePostedSounds(), ElementsAre("Footstep/Warrior/Grass at player"));
}

TEST_F(DungeonAudioTest, TheOverworldBeginsInTheForest) {
    Enter(eGameState::Overworld);
    // No zone is reported here: the start of an overworld level chooses the forest by itself.
    EventManager::Raise(LevelStartEvent());
    EXPECT_THAT(TakePostedSounds(), ElementsAre("Ambience/OW/Forest"));
}

TEST_F(CorvaneAudioTest, ScenesBringTheirSounds) {
    GetMineHooks().getMusic = [] { return "Music/Mine"; };
    SceneObject& scene = SceneObject::Create("scene");
    // Switched off while it is being set up, so that OnEnabled runs after the ambience has its
    // name.
    scene.SetActive(false);
    scene.Add<EnvironmentHelper>().DefaultAmbientLoopEvent = "Ambience/Wind";
    scene.SetActive(true);
    scene.SetActive(false);
    EXPECT_THAT(TakePostedSounds(),
                ElementsAre("Music/Mine", "Ambience/Wind", "stop Music/Mine", "stop Ambience/Wind"));
}

TEST_F(CorvaneAudioTest, AmbientEmittersBeginLate) {
    SceneObject& brook = SceneObject::Create("brook");
    brook.Add<CorvaneAmbientEventTrigger>().eventType = eSoundEvent::SFX_Misc_Emitters_StreamSmall;
    // Nothing may sound in the first 1.5 seconds. By 3 seconds the emitter has started once.
    RunFrames(3, 0.5f);
    EXPECT_THAT(TakePostedSounds(), IsEmpty());
    RunFrames(3, 0.5f);
    EXPECT_THAT(TakePostedSounds(), ElementsAre("SFX/Misc/Emitters/StreamSmall at brook"));
}

TEST_F(CorvaneAudioTest, StepsComeWithTheCurveOfTheAnimation) {
    SceneObject& hero = SceneObject::Create("hero");
    auto& animator = hero.Add<Animator>();
    SceneObject& step = SceneObject::Create("step");
    step.Add<AudioSource>().clip = &engine::NewAsset<AudioClip>("step", 44100, 1, 44100);
    hero.Add<FootstepController>().footstepPrefab = &step;
    // One frame lets the controller make its copy of the prefab. The sound is played by that copy,
    // found below by its name.
    RunFrames(1);
    auto& sound = *SceneObject::FindInScene("step(Clone)")->Get<AudioSource>();

    std::string heard;
    // The step sounds when the curve rises to 1. Falling to 0.3 is not enough for another one, but
    // falling to 0 is, so the second and the last value are heard.
    for (float curve : {0.f, 1.f, 1.f, 0.3f, 1.f, 0.f, 1.f}) {
        animator.SetFloat("event_footsteps", curve);
        RunFrames(1);
        heard += sound.IsPlaying() ? "x" : "-";
        // Without this, a sound from an earlier frame would still be playing and count as a new
        // step.
        sound.Stop();
    }
    EXPECT_EQ(heard, "-x----x");
}

}  // namespace
}  // namespace game
