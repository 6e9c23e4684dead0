/*
 * Starts a scene's loops when its object is enabled and stops the same ones when it is disabled,
 * both through Post. The ambience is the scene's own or comes from a variable of the game flow,
 * while the music comes from a hook.
 */
#include "shell/audio/EnvironmentHelper.h"

#include "engine/base/Describe.h"
#include "engine/graph/StateMachine.h"
#include "shell/events/GameStateEvents.h"
#include "shell/hooks/MineHooks.h"
#include "shell/settings/UserData.h"

namespace game {

DESCRIBE_MEMBERS(EnvironmentHelper, EnvironmentType, DefaultMusicLoopEvent, DefaultAmbientLoopEvent)

static std::string OrOfView(const std::string& event, std::string_view variable) {
    // The flow is asked just for an empty event. If there is no flow, the empty event is returned,
    // and Post then skips it.
    StateMachine* flow = event.empty() ? GetGameFlow() : nullptr;
    return flow ? flow->GetVariable<std::string>(variable).Get() : event;
}

std::string EnvironmentHelper::GetMusicLoopEvent() const {
    return OrOfView(DefaultMusicLoopEvent, "MusicLoopEvent");
}

std::string EnvironmentHelper::GetAmbientLoopEvent() const {
    return OrOfView(DefaultAmbientLoopEvent, "AmbientLoopEvent");
}

void EnvironmentHelper::Post(bool play) const {
    const std::string music = GetMineHooks().getMusic();
    // The setting is tested here because PostEvent looks for "MUS" in a name, which "Music/Mine"
    // doesn't contain.
    if (!music.empty() && UserData::Instance().BGMusicEnabled) CorvaneAudio::PostGlobalMusicEvent(music, play);
    const std::string ambience = GetAmbientLoopEvent();
    if (!ambience.empty()) CorvaneAudio::PostAmbientSoundEvent(ambience, play);
}

}  // namespace game
