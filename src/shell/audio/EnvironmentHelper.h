#pragma once

#include "shell/audio/CorvaneAudio.h"

namespace game {

/// Plays a scene's music and ambience while its object is active.
class EnvironmentHelper : public Component {
    DESCRIBE(EnvironmentHelper, Component)
public:
    eEnvironmentType EnvironmentType = eEnvironmentType::Unknown;
    std::string DefaultMusicLoopEvent;
    std::string DefaultAmbientLoopEvent;

    /// The scene's own or, without one, that of the running game's view.
    std::string GetMusicLoopEvent() const;
    std::string GetAmbientLoopEvent() const;

    void OnEnabled() override { Post(true); }
    void OnDisabled() override { Post(false); }

private:
    void Post(bool play) const;
};

}  // namespace game
