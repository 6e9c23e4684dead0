#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Ref.h"

#include <array>
#include <optional>
#include <string>

namespace engine {
class SoundGroup;
}

namespace game {

/// The sound groups, as bit flags.
ENUM(eSoundFolders, None = 0, Ambience = 1, Music = 2, SFX = 4, UI = 8, UIMusic = 16)

constexpr eSoundFolders operator|(eSoundFolders a, eSoundFolders b) {
    return static_cast<eSoundFolders>(static_cast<int32_t>(a) | static_cast<int32_t>(b));
}

/// The volume of each sound group: the player's setting, plus temporary changes by screens.
///
///     AudioManager::Instance().Duck(eSoundFolders::Music | eSoundFolders::SFX);
class AudioManager {
public:
    /// The first call creates the groups' objects in the scene.
    static AudioManager& Instance();
    static void Initialize() { Instance(); }
    AudioManager();

    /// The path of a group's object, such as "Audio/Music"; empty unless exactly one flag is set.
    static std::string SoundFolderToScenePath(eSoundFolders folder);

    void SetUserVolume(eSoundFolders folders, float volume);
    void SetUserVolumeMute(eSoundFolders folders) { SetUserVolume(folders, 0); }
    void RevertUserVolumeToDefault(eSoundFolders folders);

    /// Adds to the volume, at once or gradually over some seconds.
    void SetDeltaVolume(eSoundFolders folders, float delta, float seconds = 0);
    void RevertVolumesToUserSetting();
    /// Mutes groups until UnDuck.
    void Duck(eSoundFolders folders);
    void UnDuck(eSoundFolders folders);
    eSoundFolders GetDuckedFolders() const { return duckedFolders; }

private:
    struct SoundFolder {
        eSoundFolders flag;
        Ref<SoundGroup> group;
        float defaultVolume = 1;
        float userVolume = 1;
        float deltaVolume = 0;

        void Apply() const;
    };
    template <class Function>
    void ForEach(eSoundFolders chosen, Function function);

    std::array<SoundFolder, 5> folders;
    eSoundFolders duckedFolders = eSoundFolders::None;
};

}  // namespace game
