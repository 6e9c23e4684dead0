/*
 * Gives each screen its sound and quiets the rest of the game while it is on the stack. All
 * screens share the one variable playing, which PostAudioEvent compares with the screen's own
 * sound before it starts or stops anything.
 */
#include "ui/framework/stack/CorvaneScreenUI.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/widgets/Panel.h"
#include "shell/audio/AudioManager.h"
#include "shell/audio/CorvaneAudio.h"

namespace game {

DESCRIBE_MEMBERS(CorvaneScreenUI, screenType, audioEvent, forceDuckSounds)

static constexpr eSoundFolders kGameSounds = eSoundFolders::Ambience | eSoundFolders::Music | eSoundFolders::SFX;
static Global<eSoundEvent> playing;

void CorvaneScreenUI::PostAudioEvent(bool play) const {
    // Nothing to do if the sound is already heard, or if a closing screen's sound has already
    // given way to another.
    if (play == (*playing == audioEvent)) return;
    if (*playing != eSoundEvent::None) CorvaneAudio::PostEvent(*playing, false);
    *playing = play ? audioEvent : eSoundEvent::None;
    if (play && audioEvent != eSoundEvent::None) CorvaneAudio::PostEvent(audioEvent);
}

void CorvaneScreenUI::Show(bool isShowing) {
    if (auto* panel = GetSceneObject().Get<Panel>()) panel->SetAlpha(isShowing ? 1 : 0);
    if (isShowing && audioEvent != eSoundEvent::None) PostAudioEvent(true);
}

Task CorvaneScreenUI::OnAddToStack() {
    if (audioEvent != eSoundEvent::None) PostAudioEvent(true);
    // Paired with the UnDuck on removal by the same condition, so audioEvent and forceDuckSounds
    // mustn't change in between.
    if (DucksSounds()) AudioManager::Instance().Duck(kGameSounds);
    co_return;
}

Task CorvaneScreenUI::OnRemoveFromStack() {
    if (audioEvent != eSoundEvent::None) PostAudioEvent(false);
    if (DucksSounds()) AudioManager::Instance().UnDuck(kGameSounds);
    Destroy(&GetSceneObject());
    co_return;
}

}  // namespace game
