#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

#include <string>

namespace engine {

struct Voice;

/// Plays a clip. It goes on in real time and ends by itself, also where nothing can be heard.
class AudioSource : public Component {
    DESCRIBE(AudioSource, Component)
public:
    Ref<AudioClip> clip;
    /// The sound event that plays and stops it, see Sounds.h.
    std::string event;
    bool playsWhenShown = false;
    bool loops = false;
    float volume = 1;
    /// How much faster and higher than the clip; it counts from the next Play on.
    float pitch = 1;

    /// From the beginning.
    void Play();
    void Stop();
    bool IsPlaying() const;

    /// Those that are enabled and name the event.
    static std::vector<Ref<AudioSource>> Find(std::string_view event);

    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    std::shared_ptr<Voice> voice;
    double end = 0;
};

/// The volume of all sounds below its object.
class SoundGroup : public Component {
    DESCRIBE(SoundGroup, Component)
public:
    float volume = 1;
};

/// The place in the scene from which sounds are heard.
class AudioListener : public Component {
    DESCRIBE(AudioListener, Component)
};

}  // namespace engine
