/*
 * Connects named events with AudioSources. PostSound() notes the event, makes a source from an
 * asset if a played event has none, and then plays or stops every source that Find() returns.
 * SoundTrigger leads into the same path from the moments of its object, and sources from a loaded
 * bank are found by their event like others.
 */
#include "engine/audio/Sounds.h"

#include "engine/assets/Resources.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <deque>

namespace engine {

DESCRIBE_MEMBERS(SoundTrigger, event, moment, action)

namespace {

struct Sounds {
    bool areThere = true;
    float masterVolume = 1;
    std::deque<std::string> posted;
};
Global<Sounds> sounds;

/// The group whose object has this name, or null.
SceneObject* FindGroup(std::string_view name) {
    for (const SoundGroup* group : World::Get().GetAll<SoundGroup>()) {
        if (group->GetName() == name) return &group->GetSceneObject();
    }
    return nullptr;
}

/// Plays the clip of an event that no AudioSource in the scene names.
void MakeSource(const std::string& event) {
    auto* clip = LoadAsset<AudioClip>("Sounds/" + event);
    if (!clip) return;
    // "SFX/Sword/Hit" looks for the group "SFX"; an event without a slash is used whole.
    SceneObject* group = FindGroup(event.substr(0, event.find('/')));
    auto& object = SceneObject::Create(clip->GetName(), group);
    // Without a group there is no parent whose lifetime it could share, so the object is kept when
    // levels change.
    if (!group) object.KeepAcrossLevels();
    auto& source = object.Add<AudioSource>();
    source.clip = clip;
    // Lets the next post find this source instead of making another.
    source.event = event;
}

/// The object at a path whose names are joined by "_", which they may also contain.
SceneObject* FindJoined(std::span<SceneObject* const> objects, std::string_view path) {
    for (SceneObject* object : objects) {
        const std::string& name = object->GetName();
        if (path == name) return object;
        if (!path.starts_with(name + "_")) continue;
        // If the rest isn't found below this object, the search goes on with its siblings, since a
        // name may itself contain "_": "Audio_SFX" can be "SFX" below "Audio" or one object of
        // that name.
        if (SceneObject* found = FindJoined(object->GetChildren(), path.substr(name.size() + 1))) return found;
    }
    return nullptr;
}

}  // namespace

bool HasSound() {
    return sounds->areThere;
}

void SetHasSound(bool value) {
    sounds->areThere = value;
}

float GetMasterVolume() {
    return sounds->masterVolume;
}

void SetMasterVolume(float value) {
    sounds->masterVolume = value;
}

bool PostSound(const std::string& event, SoundAction action, SceneObject* object) {
    if (event.empty() || !HasSound()) return false;
    const bool plays = action == SoundAction::Play;
    sounds->posted.push_back((plays ? "" : "stop ") + event + (object ? " at " + object->GetName() : ""));
    constexpr size_t kMostKept = 1000;
    // Drops the oldest, so the list stays bounded in programs that never take it.
    if (sounds->posted.size() > kMostKept) sounds->posted.pop_front();

    if (plays && AudioSource::Find(event).empty()) MakeSource(event);
    // Searches again, because MakeSource() may just have added a source.
    for (auto& source : AudioSource::Find(event)) {
        if (plays) source->Play();
        else source->Stop();
    }
    return true;
}

bool IsSoundPlaying(std::string_view event) {
    return std::ranges::any_of(AudioSource::Find(event), [](auto& source) { return source->IsPlaying(); });
}

std::vector<std::string> TakePostedSounds() {
    const auto posted = std::exchange(sounds->posted, {});
    return {posted.begin(), posted.end()};
}

void LoadSoundBank(SceneObject& bank, std::string_view parentPath) {
    SceneObject* parent = FindJoined(World::Get().GetRoots(), parentPath);
    if (!parent) LogError("There is no object " + std::string(parentPath) + " for the sounds of " + bank.GetName());
    // Without "(Clone)", find() gives npos and the whole name stays.
    bank.SetName(bank.GetName().substr(0, bank.GetName().find("(Clone)")));
    bank.SetParent(parent, false);
}

void SoundTrigger::Take(SoundMoment present) {
    if (present == moment) PostSound(event, action, &GetSceneObject());
}

}  // namespace engine
