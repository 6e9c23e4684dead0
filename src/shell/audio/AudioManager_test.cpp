/*
 * Checks the manager against the packaged "Audio" prefab by reading the volumes of the groups in
 * the scene. One test covers the settings read at construction, the other the way fades, user
 * volumes and defaults add up over time.
 */
#include "shell/audio/AudioManager.h"

#include "engine/assets/Resources.h"
#include "engine/audio/AudioSource.h"
#include "engine/device/Folders.h"
#include "engine/testing/SceneTest.h"
#include "shell/settings/UserData.h"

namespace game {
namespace {

class AudioManagerTest : public engine::SceneTest {
protected:
    AudioManagerTest() { AddAssetFolder(GetFolders().packaged); }
    // Needs a manager that exists already, since its constructor brings the groups into the scene.
    static float& VolumeOf(const std::string& folder) {
        return SceneObject::FindInScene("Audio/" + folder)->Get<SoundGroup>()->volume;
    }
};

TEST_F(AudioManagerTest, BringsItsGroupsAndWhatThePlayerHasMuted) {
    // Set before the first Instance call, because the constructor reads the mute settings once.
    UserData::Instance().IsMusicMute = true;
    AudioManager::Instance();
    EXPECT_EQ(VolumeOf("Music"), 0);
    EXPECT_EQ(VolumeOf("UIMusic"), 0);
    EXPECT_EQ(VolumeOf("SFX"), 1);
}

TEST_F(AudioManagerTest, DucksOverASecondAndTurnsRoundOnTheWay) {
    AudioManager::Instance().SetUserVolume(eSoundFolders::Music, 0.75f);
    AudioManager::Instance().Duck(eSoundFolders::Music | eSoundFolders::SFX);
    RunFrames(2, 0.25f);
    // Half of the one-second fade brings the delta to -0.5, and 0.75 - 0.5 is 0.25.
    EXPECT_NEAR(VolumeOf("Music"), 0.25f, 0.01);
    AudioManager::Instance().UnDuck(eSoundFolders::Music);
    RunFrames(2, 0.25f);
    // The way back starts at -0.5 and takes a full second, so half of it leaves -0.25, and 0.75 -
    // 0.25 is 0.5.
    EXPECT_NEAR(VolumeOf("Music"), 0.5f, 0.01);
    RunFrames(3, 0.25f);
    EXPECT_EQ(VolumeOf("Music"), 0.75f);
    EXPECT_EQ(VolumeOf("SFX"), 0);
    EXPECT_EQ(AudioManager::Instance().GetDuckedFolders(), eSoundFolders::SFX);

    AudioManager::Instance().RevertVolumesToUserSetting();
    EXPECT_EQ(VolumeOf("SFX"), 1);
    AudioManager::Instance().RevertUserVolumeToDefault(eSoundFolders::Music);
    EXPECT_EQ(VolumeOf("Music"), 1);
}

}  // namespace
}  // namespace game
