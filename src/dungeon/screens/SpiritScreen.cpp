#include "dungeon/screens/SpiritScreen.h"

#include "core/json/Flag.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace game {

DESCRIBE_MEMBERS(SpiritScreen)

/// How many spirit screens are open.
static Global<int> openScreens;

Task SpiritScreen::OnAddToStack() {
    constexpr eSoundFolders kGameSounds = eSoundFolders::Ambience | eSoundFolders::Music | eSoundFolders::SFX;
    const bool hasSound = audioEvent != eSoundEvent::None;
    if ((*openScreens)++ == 0 && hasSound) PostAudioEvent(true);
    if (!hasSound && !forceDuckSounds) co_return;
    _foldersToUnduck = QZ::Flag::Unset(kGameSounds, AudioManager::Instance().GetDuckedFolders());
    AudioManager::Instance().Duck(_foldersToUnduck);
}

Task SpiritScreen::OnRemoveFromStack() {
    AudioManager::Instance().UnDuck(_foldersToUnduck);
    GetSceneObject().SetActive(false);
    --*openScreens;
    // Another spirit screen may take its place.
    co_await NextFrame();
    if (*openScreens == 0 && audioEvent != eSoundEvent::None) PostAudioEvent(false);
    Destroy(&GetSceneObject());
}

}  // namespace game
