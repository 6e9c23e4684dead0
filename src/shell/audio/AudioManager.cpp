/*
 * Keeps three numbers for each sound group, its default, the user's setting and a temporary delta,
 * and writes the sum of the last two into the group. The constructor reads the defaults from the
 * groups below one "Audio" object, then mutes what the settings ask for. The setters go through
 * ForEach, which picks folders by flag and applies the new sum. Fades run as motions on the group
 * and move the delta alone, so the user's setting can change while one is running.
 */
#include "shell/audio/AudioManager.h"

#include "core/json/Flag.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/motion/Motion.h"
#include "shell/settings/UserData.h"

namespace game {

AudioManager& AudioManager::Instance() {
    static Global<AudioManager> manager;
    return *manager;
}

/// The object that all groups are below.
static SceneObject* FindAudioRoot() {
    if (SceneObject* present = SceneObject::FindInScene("Audio")) return present;
    const auto* prefab = LoadAsset<SceneObject>("Audio/Audio");
    if (!prefab) return nullptr;
    SceneObject& root = Clone(*prefab);
    // Scene paths such as "Audio/Music" begin with this name, and the search above finds the
    // object by it next time.
    root.SetName("Audio");
    root.KeepAcrossLevels();
    return &root;
}

AudioManager::AudioManager()
    : folders{{{eSoundFolders::Ambience},
               {eSoundFolders::Music},
               {eSoundFolders::SFX},
               {eSoundFolders::UI},
               {eSoundFolders::UIMusic}}} {
    const SceneObject* root = FindAudioRoot();
    for (auto& folder : folders) {
        const SceneObject* object = root ? root->FindPath(ToText(folder.flag)) : nullptr;
        folder.group = object ? object->Get<SoundGroup>() : nullptr;
        if (folder.group) folder.defaultVolume = folder.userVolume = folder.group->volume;
    }
    // This has to follow the loop above: muting changes userVolume alone, so
    // RevertUserVolumeToDefault can still bring back the volume the group came with.
    const UserData& settings = UserData::Instance();
    if (settings.IsAmbienceMute) SetUserVolumeMute(eSoundFolders::Ambience);
    if (settings.IsMusicMute) SetUserVolumeMute(eSoundFolders::Music | eSoundFolders::UIMusic);
    if (settings.IsSfxMute) SetUserVolumeMute(eSoundFolders::SFX | eSoundFolders::UI);
}

std::string AudioManager::SoundFolderToScenePath(eSoundFolders folder) {
    // Music | SFX is 6, which is no single flag and has no name, so the path is empty.
    const std::string_view name = NamesOf(folder).NameOf(static_cast<int32_t>(folder));
    return folder == eSoundFolders::None || name.empty() ? "" : "Audio/" + std::string(name);
}

void AudioManager::SoundFolder::Apply() const {
    if (group) group->volume = userVolume + deltaVolume;
}

template <class Function>
void AudioManager::ForEach(eSoundFolders chosen, Function function) {
    for (auto& folder : folders) {
        if (!QZ::Flag::IsSet(chosen, folder.flag)) continue;
        function(folder);
        folder.Apply();
    }
}

void AudioManager::SetUserVolume(eSoundFolders chosen, float volume) {
    ForEach(chosen, [&](SoundFolder& folder) { folder.userVolume = volume; });
}

void AudioManager::RevertUserVolumeToDefault(eSoundFolders chosen) {
    ForEach(chosen, [](SoundFolder& folder) { folder.userVolume = folder.defaultVolume; });
}

void AudioManager::SetDeltaVolume(eSoundFolders chosen, float delta, float seconds) {
    ForEach(chosen, [&](SoundFolder& folder) {
        if (!folder.group) return;
        auto set = [&folder](float value) {
            folder.deltaVolume = value;
            folder.Apply();
        };
        // Ends a fade still under way, which would go on writing deltaVolume against the new one.
        // The new fade starts from the delta reached so far.
        StopMotions(*folder.group);
        if (seconds > 0) Change(*folder.group, folder.deltaVolume, delta, set, {.seconds = seconds});
        else set(delta);
    });
}

void AudioManager::RevertVolumesToUserSetting() {
    for (auto& folder : folders) SetDeltaVolume(folder.flag, 0);
}

void AudioManager::Duck(eSoundFolders chosen) {
    // A group has one delta, so this replaces an earlier SetDeltaVolume, and UnDuck goes back to 0
    // and not to that earlier value.
    SetDeltaVolume(chosen, -1, 1);
    duckedFolders = QZ::Flag::Set(duckedFolders, chosen);
}

void AudioManager::UnDuck(eSoundFolders chosen) {
    SetDeltaVolume(chosen, 0, 1);
    duckedFolders = QZ::Flag::Unset(duckedFolders, chosen);
}

}  // namespace game
