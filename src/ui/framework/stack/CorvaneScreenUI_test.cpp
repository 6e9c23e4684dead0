/*
 * Opens bare dungeon screens on the stack and checks which sounds are posted and which folders are
 * ducked. What is playing is shared by all screens, so each test looks at what one screen leaves
 * behind for the next.
 */
#include "ui/framework/stack/CorvaneScreenUI.h"

#include "engine/audio/Sounds.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Panel.h"
#include "shell/audio/AudioManager.h"
#include "shell/audio/CorvaneAudio.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

using testing::IsEmpty;
using testing::SizeIs;

class DungeonView : public CorvaneScreenUI {
    DESCRIBE(DungeonView, CorvaneScreenUI)
};
DESCRIBE_MEMBERS(DungeonView)

class CorvaneScreenUITest : public ScreenTest {
protected:
    CorvaneScreenUI& Open(eSoundEvent sound) {
        SceneObject& object = SceneObject::Create("dungeon", &ui.GetSceneObject());
        auto& screen = object.Add<DungeonView>();
        // Has to be set before the screen opens, because OnAddToStack reads it.
        screen.audioEvent = sound;
        UIStack::Open(screen);
        return screen;
    }
};

TEST_F(CorvaneScreenUITest, ScreensShareOneSoundAndSilenceTheGame) {
    AudioManager& audio = AudioManager::Instance();
    CorvaneScreenUI& first = Open(eSoundEvent::Music_Avatar);
    EXPECT_THAT(TakePostedSounds(), SizeIs(1));
    EXPECT_NE(audio.GetDuckedFolders(), eSoundFolders::None);
    CorvaneScreenUI& second = Open(eSoundEvent::Music_Avatar);
    EXPECT_THAT(TakePostedSounds(), IsEmpty()) << "it is heard already";

    // Turns false when the screen is destroyed, which the plain reference couldn't show.
    const Ref screen = &second;
    UIStack::Close(second);
    UIStack::Close(first);
    EXPECT_EQ(audio.GetDuckedFolders(), eSoundFolders::None);
    RunFrames(2);
    EXPECT_FALSE(screen) << "it is made for one use";
}

TEST_F(CorvaneScreenUITest, AScreenThatIsDestroyedWhileItIsOpenGivesTheSoundsBack) {
    CorvaneScreenUI& screen = Open(eSoundEvent::Music_Avatar);
    RunFrames(2);
    Destroy(&screen.GetSceneObject());
    RunFrames(2);
    EXPECT_EQ(AudioManager::Instance().GetDuckedFolders(), eSoundFolders::None);
    // Throws away what was posted so far, so that only the next Open counts. If the destroyed
    // screen's sound still passed for playing, that Open would post nothing.
    TakePostedSounds();
    Open(eSoundEvent::Music_Avatar);
    EXPECT_THAT(TakePostedSounds(), SizeIs(1)) << "it isn't heard any more";
}

}  // namespace
}  // namespace game
