#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace engine {

/// A sound that is being played.
struct Voice {
    std::shared_ptr<const std::vector<float>> samples;
    int channels = 1;
    /// Frames of the clip a second.
    float frequency = 44100;
    bool loops = false;
    std::atomic<float> volume{1};
    std::atomic<bool> isStopped{false};

    /// In frames of the clip; only the mixer touches it.
    double position = 0;
};

/// Mixes all sounds that are being played.
class Mixer {
public:
    /// Frames a second that it gives, in stereo.
    static constexpr int kFrequency = 44100;

    void Add(std::shared_ptr<Voice> voice);
    /// The next piece of sound. Voices that have ended are let go.
    void Mix(std::span<float> output);

private:
    std::mutex lock;
    std::vector<std::shared_ptr<Voice>> voices;
};

/// Plays a sound on the system's speakers. They are opened for the first one, in a program that has a window; others
/// are silent.
void PlayAloud(std::shared_ptr<Voice> voice);

}  // namespace engine
