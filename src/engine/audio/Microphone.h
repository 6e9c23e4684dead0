#pragma once

#include "engine/audio/AudioClip.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {

/// The names of the microphones that the system has now; "" below stands for the first.
std::vector<std::string> GetMicrophones();

/// The lowest and highest sample rates that a microphone supports.
struct MicrophoneRates {
    int least = 0;
    int most = 0;
};
MicrophoneRates GetMicrophoneRates(const std::string& device);

/// Records into a new clip with one channel until that is full; one that loops goes on at its start. Null, and a
/// warning, when the microphone can't be opened. Recording again ends what the microphone was recording before.
AudioClip* StartRecording(const std::string& device, int seconds, int frequency, bool loops = false);
bool IsRecording(const std::string& device);
/// The frame of the clip that is written next; 0 when nothing is being recorded.
int GetRecordingPosition(const std::string& device);
void StopRecording(const std::string& device);

/// For tests: replaces all microphones by one that records a tone of this frequency, or by none.
void PretendTone(std::optional<float> hertz);

}  // namespace engine
