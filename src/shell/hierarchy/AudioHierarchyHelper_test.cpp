/*
 * Runs the helper in a small scene and checks how long its sounds live: shared between sets,
 * destroyed from outside, still playing when released, or loaded for a level. Each test looks for
 * the object by its path below Audio/SFX. Frames must run after a release, because OnFrame does
 * the destroying.
 */
#include "shell/hierarchy/AudioHierarchyHelper.h"

#include "engine/assets/Resources.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Describe.h"
#include "engine/device/Folders.h"
#include "engine/testing/SceneTest.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"

namespace game {
namespace {

/// The name of a view is that of its class, which is enough of a template for this test.
class Bells : public AudioSource {
    DESCRIBE(Bells, AudioSource)
};
DESCRIBE_MEMBERS(Bells)

class AudioHierarchyHelperTest : public engine::SceneTest {
protected:
    static AudioHierarchyHelper& AddLoader() {
        AddAssetFolder(GetFolders().packaged);
        return SceneObject::Create("loader").Add<AudioHierarchyHelper>();
    }
    static DynamicPrefabData BellsIn(eSceneType scene) {
        return {.prefabs = {"Bells"}, .conditionSets = {{{.sceneType = {scene}}}}};
    }
    // The state must change before Reload, which evaluates the sets' conditions. The two frames
    // then let OnFrame destroy what was released and is silent.
    void Enter(eGameState state) {
        GetGameStateHooks().getState = [=] { return std::optional(state); };
        loader.Reload();
        RunFrames(2, 0.1f);
    }
    static SceneObject* FindBells() { return SceneObject::FindInScene("Audio/SFX/Bells"); }

    AudioHierarchyHelper& loader = AddLoader();
};

TEST_F(AudioHierarchyHelperTest, SetsShareSoundsUntilNoneNeedsThem) {
    loader.audioPrefabs = {BellsIn(eSceneType::Login), BellsIn(eSceneType::LoadGame)};
    // Condition sets are alternatives: both sets now want the sound at Login, and the second one
    // also at LoadGame.
    loader.audioPrefabs[1].conditionSets.push_back({{.sceneType = {eSceneType::Login}}});
    Enter(eGameState::Login);
    const Ref bells = FindBells();
    ASSERT_TRUE(bells);
    // One child for two sets shows that they share the object.
    EXPECT_EQ(bells->GetParent()->GetChildren().size(), 1);

    Enter(eGameState::LoadGame);
    // The first set has let go, but the second still uses the sound.
    EXPECT_TRUE(bells);
    Enter(eGameState::Dungeon);
    EXPECT_FALSE(bells);
}

TEST_F(AudioHierarchyHelperTest, SoundsThatWentWithTheirPlaceComeAgain) {
    loader.audioPrefabs = {BellsIn(eSceneType::Login), BellsIn(eSceneType::Login)};
    Enter(eGameState::Login);
    // Destroys the object while two users are counted. Without the reset in Use, the next call
    // would return the empty reference instead of loading the sound again.
    DestroyNow(FindBells());
    Enter(eGameState::Login);
    ASSERT_TRUE(FindBells());
    Enter(eGameState::Dungeon);
    EXPECT_FALSE(FindBells());
}

TEST_F(AudioHierarchyHelperTest, WhatStillSoundsStaysAndCanBeUsedAgain) {
    loader.audioPrefabs = {BellsIn(eSceneType::Login)};
    Enter(eGameState::Login);
    const Ref bells = FindBells();
    auto& sound = *bells->Get<AudioSource>();
    // 44100 samples at 44100 per second last one second: longer than the short frames of Enter,
    // shorter than RunFrames(3, 1).
    sound.clip = &engine::NewAsset<AudioClip>("ring", 44100, 1, 44100);
    sound.Play();

    Enter(eGameState::LoadGame);
    EXPECT_TRUE(bells);
    Enter(eGameState::Login);
    // The same object must come back from the unused list, not a new clone.
    EXPECT_EQ(FindBells(), bells.Get());
    // The clip ends here, yet the object stays because it is in use again.
    RunFrames(3, 1);
    EXPECT_TRUE(bells);

    sound.Play();
    Enter(eGameState::LoadGame);
    EXPECT_TRUE(bells);
    RunFrames(3, 1);
    EXPECT_FALSE(bells);
}

TEST_F(AudioHierarchyHelperTest, LevelSoundsGoWithTheirUsersOrTheLevel) {
    const Ref<SceneObject> prefabs[] = {LoadAsset<SceneObject>("Bells")};
    loader.LoadLevelSounds(prefabs);
    loader.LoadLevelSounds(prefabs);
    // Two loads and one unload leave a count of 1, so the sound must stay.
    loader.UnloadLevelSounds(prefabs);
    RunFrames(2);
    EXPECT_NE(FindBells(), nullptr);
    loader.UnloadLevelSounds(prefabs);
    RunFrames(2);
    EXPECT_EQ(FindBells(), nullptr);

    loader.LoadLevelSounds(prefabs);
    loader.LoadLevelSounds(prefabs);
    // Leaving the dungeon sets the count from 2 to 0 without an unload; Reload then releases the
    // sound.
    EventManager::Raise(GameStateChangedEvent{.oldState = eGameState::Dungeon, .newState = eGameState::LoadGame});
    loader.Reload();
    RunFrames(2);
    EXPECT_EQ(FindBells(), nullptr);
}

}  // namespace
}  // namespace game
