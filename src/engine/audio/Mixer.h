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
    /// The clip's sample rate, multiplied by the pitch.
    float frequency = 44100;
    bool loops = false;
    std::atomic<float> volume{1};
    std::atomic<bool> isStopped{false};

    /// The position in the clip, in frames. Only the mixer accesses it.
    double position = 0;
};

/// Mixes all sounds that are being played.
class Mixer {
public:
    /// The sample rate of the output, which is stereo.
    static constexpr int kFrequency = 44100;

    void Add(std::shared_ptr<Voice> voice);
    /// Fills the output with the next samples, and drops voices that have ended.
    void Mix(std::span<float> output);

private:
    std::mutex lock;
    std::vector<std::shared_ptr<Voice>> voices;
};

/// Plays a sound on the system's speakers. They are opened for the first sound. A program without a window stays
/// silent.
void PlayAloud(std::shared_ptr<Voice> voice);

}  // namespace engine
