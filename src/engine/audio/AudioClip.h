#pragma once

#include "engine/assets/Asset.h"

#include <memory>
#include <span>
#include <vector>

namespace engine {

/// A piece of sound, from a ".wav" file or made by code. Samples lie between -1 and 1. The samples of all channels at
/// one moment are a frame, and stand together.
class AudioClip : public Asset {
    DESCRIBE(AudioClip, Asset)
public:
    /// Silence. Throws std::invalid_argument for what can't be played, such as a clip without channels.
    AudioClip(int frames, int channels, int frequency);

    int GetFrameCount() const { return static_cast<int>(samples->size()) / channels; }
    int GetChannels() const { return channels; }
    /// The sample rate: frames per second.
    int GetFrequency() const { return frequency; }
    float GetLength() const { return float(GetFrameCount()) / frequency; }

    const std::vector<float>& GetSamples() const { return *samples; }
    /// Throws std::out_of_range if the samples don't fit.
    void SetSamples(std::span<const float> part, int firstFrame = 0);

    /// A snapshot of the samples for playback, which outlives changes to the clip and the clip itself.
    std::shared_ptr<const std::vector<float>> ShareSamples() const { return samples; }

private:
    int channels;
    int frequency;
    std::shared_ptr<const std::vector<float>> samples;
};

}  // namespace engine
