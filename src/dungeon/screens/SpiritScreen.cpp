/*
 * Starts and stops the spirit screens' sound and ducks the game's sounds while they are open. The
 * list openScreens is shared by all of them: a screen that finds it empty on opening starts the
 * sound, and one that finds it empty a frame after closing stops it.
 */
#include "dungeon/screens/SpiritScreen.h"

#include "core/json/Flag.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace game {

DESCRIBE_MEMBERS(SpiritScreen)

static Global<std::vector<Ref<SpiritScreen>>> openScreens;

/// Also removes screens that were destroyed with their level.
static bool IsAnyOpen() {
    std::erase(*openScreens, nullptr);
    return !openScreens->empty();
}

Task SpiritScreen::OnAddToStack() {
    constexpr eSoundFolders kGameSounds = eSoundFolders::Ambience | eSoundFolders::Music | eSoundFolders::SFX;
    const bool hasSound = audioEvent != eSoundEvent::None;
    if (!IsAnyOpen() && hasSound) PostAudioEvent(true);
    openScreens->push_back(this);
    if (!hasSound && !forceDuckSounds) co_return;
    // Leaves out folders that are already ducked. If Music is, this screen ducks Ambience and SFX,
    // and later releases just those two.
    _foldersToUnduck = QZ::Flag::Unset(kGameSounds, AudioManager::Instance().GetDuckedFolders());
    AudioManager::Instance().Duck(_foldersToUnduck);
}

Task SpiritScreen::OnRemoveFromStack() {
    AudioManager::Instance().UnDuck(_foldersToUnduck);
    GetSceneObject().SetActive(false);
    // Has to happen before the wait, or this screen would count itself as still open.
    std::erase(*openScreens, this);
    // Another spirit screen may open in the next frame.
    co_await NextFrame();
    if (!IsAnyOpen() && audioEvent != eSoundEvent::None) PostAudioEvent(false);
    Destroy(&GetSceneObject());
}

}  // namespace game
