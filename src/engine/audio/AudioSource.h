#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

#include <string>

namespace engine {

struct Voice;

/// Plays a clip in real time, also in programs without sound output.
class AudioSource : public Component {
    DESCRIBE(AudioSource, Component)
public:
    Ref<AudioClip> clip;
    /// The sound event that plays and stops it, see Sounds.h.
    std::string event;
    bool playsWhenShown = false;
    bool loops = false;
    float volume = 1;
    /// Playback speed as a factor, which also raises the tone. A change takes effect with the next Play().
    float pitch = 1;

    /// Plays the clip from its beginning.
    void Play();
    void Stop();
    bool IsPlaying() const;

    /// The enabled sources that name the event.
    static std::vector<Ref<AudioSource>> Find(std::string_view event);

    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    std::shared_ptr<Voice> voice;
    double end = 0;
};

/// Sets the volume of all sounds below its object.
class SoundGroup : public Component {
    DESCRIBE(SoundGroup, Component)
public:
    float volume = 1;
};

/// The position in the scene from which sounds are heard.
class AudioListener : public Component {
    DESCRIBE(AudioListener, Component)
};

}  // namespace engine
