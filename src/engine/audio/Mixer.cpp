/*
 * Adds all voices into one stereo buffer, converting each to the output rate by linear
 * interpolation. Add() and Mix() may run on different threads and share the list under a lock.
 */
#include "engine/audio/Mixer.h"

#include <algorithm>

namespace engine {

void Mixer::Add(std::shared_ptr<Voice> voice) {
    const std::lock_guard guard(lock);
    voices.push_back(std::move(voice));
}

/// False when the voice has ended.
static bool AddVoice(Voice& voice, std::span<float> output) {
    const std::vector<float>& samples = *voice.samples;
    const size_t frames = samples.size() / voice.channels;
    const float volume = voice.volume;
    for (size_t i = 0; i + 1 < output.size(); i += 2) {
        // Subtracting the length keeps the fraction: position 2.5 in a loop of 2 frames goes on at
        // 0.5.
        if (voice.position >= frames && voice.loops && frames > 0) voice.position -= frames;
        if (voice.isStopped || voice.position >= frames) return false;
        const size_t frame = static_cast<size_t>(voice.position);
        // After the last frame, a loop blends into its first, while other voices hold their last
        // value.
        const size_t next = frame + 1 < frames ? frame + 1 : (voice.loops ? 0 : frame);
        const float part = static_cast<float>(voice.position - frame);
        for (int side = 0; side < 2; ++side) {
            // Mono goes to both sides; channels after the second aren't heard.
            const int channel = std::min(side, voice.channels - 1);
            const float from = samples[frame * voice.channels + channel];
            const float to = samples[next * voice.channels + channel];
            output[i + side] += (from + (to - from) * part) * volume;
        }
        voice.position += voice.frequency / Mixer::kFrequency;
    }
    return true;
}

void Mixer::Mix(std::span<float> output) {
    std::ranges::fill(output, 0.0f);
    {
        const std::lock_guard guard(lock);
        std::erase_if(voices, [&](auto& voice) { return !AddVoice(*voice, output); });
    }
    for (float& sample : output) sample = std::clamp(sample, -1.0f, 1.0f);
}

}  // namespace engine
