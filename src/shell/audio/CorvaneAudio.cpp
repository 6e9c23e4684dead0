/*
 * Turns event names and numbers into paths and posts them as starts or stops. Names pass the
 * player's switches on the way, while numbers go to Post directly. Music and ambience each have
 * one slot in the shared loops, and PostLoop keeps it up to date: it stops the old loop before it
 * starts the new one.
 */
#include "shell/audio/CorvaneAudio.h"

#include "engine/audio/Sounds.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Text.h"
#include "shell/audio/SoundEvents.h"
#include "shell/settings/UserData.h"

namespace game {

namespace {

/// The music and the ambience that play now.
struct Loops {
    std::string music;
    std::string ambience;
};
Global<Loops> loops;

bool Post(const std::string& path, bool play, SceneObject* parent) {
    return PostSound(path, play ? SoundAction::Play : SoundAction::Stop, parent);
}

bool IsSwitchedOff(const std::string& path) {
    auto has = [&](const char* part) { return path.find(part) != std::string::npos; };
    const UserData& settings = UserData::Instance();
    // The search is for a part of the path and minds the case: "Music/OW/Main" has no "MUS" in it
    // and passes.
    return (!settings.AudioEnabled && has("UI")) || (!settings.BGMusicEnabled && has("MUS"));
}

/// A muted loop counts as playing, too.
bool PostLoop(std::string& current, const std::string& name, bool play) {
    if (!play) {
        // Stopping a loop that isn't the current one leaves the slot alone. Names are compared as
        // given, before "_" becomes "/", so start and stop should spell them alike.
        if (name == current) current.clear();
        return CorvaneAudio::PostEvent(name, false);
    }
    if (name == current) return true;
    CorvaneAudio::PostEvent(std::exchange(current, name), false);
    return CorvaneAudio::PostEvent(name);
}

}  // namespace

bool CorvaneAudio::PostEvent(const std::string& name, bool play, SceneObject* parent) {
    const std::string path = Replace(name, "_", "/");
    return !(play && IsSwitchedOff(path)) && Post(path, play, parent);
}

bool CorvaneAudio::PostEvent(eSoundEvent event, bool play, SceneObject* parent) {
    // None is a quiet no. Without sound the name isn't looked up, so an unknown number logs no
    // error then.
    return event != eSoundEvent::None && HasSound() && Post(EventString(event), play, parent);
}

std::string CorvaneAudio::EventString(eSoundEvent event) {
    const std::string_view name = NamesOf(event).NameOf(static_cast<int32_t>(event));
    if (name.empty())
        LogError("CorvaneAudio could not find a match for: " + std::to_string(static_cast<int32_t>(event)));
    return Replace(name, "_", "/");
}

bool CorvaneAudio::PostGlobalMusicEvent(const std::string& name, bool play) {
    return PostLoop(loops->music, name, play);
}

std::string CorvaneAudio::StopMusic() {
    // The copy is needed: PostLoop clears loops->music before it posts the stop, and a reference
    // to it would be empty by then. StopAmbience copies for the same reason.
    const std::string playing = loops->music;
    PostGlobalMusicEvent(playing, false);
    return playing;
}

void CorvaneAudio::ResumeMusic(const std::string& name) {
    // An empty slot means that no music has started since StopMusic.
    if (loops->music.empty()) PostGlobalMusicEvent(name, true);
}

bool CorvaneAudio::PostAmbientSoundEvent(const std::string& name, bool play) {
    return PostLoop(loops->ambience, name, play);
}

void CorvaneAudio::StopAmbience() {
    PostAmbientSoundEvent(std::string(loops->ambience), false);
}

void CorvaneAudio::PostCharacterAnimation(const std::string& character, const std::string& animation, bool play) {
    PostEvent("SFX_" + character + "_" + animation, play);
}

}  // namespace game
