#pragma once

#include "core/runtime/Action.h"
#include "engine/scene/Component.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class AudioClip;
}

/// Speech as it travels with chat messages: 8000 samples a second on one channel, in frames of 20 ms, each of which
/// begins with a byte that tells its size. Bytes are little-endian.
namespace QZ::AudioWraper {

inline constexpr int PCM_FRAME_SIZE = 160;
inline constexpr int FREQUENCY = 8000;
/// Seconds.
inline constexpr float MAXLENGTH = 10;
inline constexpr float MINLENGTH = 0.5f;
/// Of the longest voice message.
inline constexpr int MAXSAMPLES = int(MAXLENGTH) * FREQUENCY;

/// The bit rate, from the lowest to the highest.
enum class Mode { MR475, MR515, MR59, MR67, MR74, MR795, MR102, MR122, MRDTX };

/// An incomplete frame at the end is dropped. With dtx (discontinuous transmission), silence takes fewer bytes.
std::string Encode(std::span<const int16_t> samples, Mode mode, bool dtx);
/// Throws std::invalid_argument when a frame is cut short. What goes beyond mostSamples is left out, with a warning.
std::vector<int16_t> Decode(std::string_view frames, size_t mostSamples = SIZE_MAX);

std::vector<int16_t> ConvertFloatToShort(std::span<const float> samples);
std::vector<float> ConvertShortToFloat(std::span<const int16_t> samples);
std::string ConvertFloatToByteArray(std::span<const float> samples);
std::vector<float> ConvertByteArrayToFloat(std::string_view bytes);
std::string ConvertShortToByteArray(std::span<const int16_t> samples);
std::vector<int16_t> ConvertByteArrayToShort(std::string_view bytes);
std::vector<float> FetchFirstChannel(std::span<const float> samples, int channels);
/// The first channel of so many frames of a clip, for Encode. Another frequency than ours is kept, with a warning.
std::vector<int16_t> GetSpeech(const AudioClip& clip, int frames);

std::string EncodeToWAV(const AudioClip& clip);
std::string EncodeToWAVFile(const AudioClip& clip);
std::string EncodeToAMR(const AudioClip& clip, Mode mode, bool dtx);
std::string EncodeToAMRFile(const AudioClip& clip, Mode mode, bool dtx);
// These throw std::out_of_range when the clip is too short.
void DecodeFromAmr(AudioClip& clip, std::string_view data);
void DecodeFromAmrFile(AudioClip& clip, std::string_view data);
void DecodeFromWav(AudioClip& clip, std::string_view data);
void DecodeFromWavFile(AudioClip& clip, std::string_view data);

/// Turns speech into text, to keep bad words out. There is none on this platform; a phone's plug-in fills it in, and
/// answers through the scene's AudioRecognizeReceiver.
struct SpeechRecognizer {
    /// Gets 16-bit samples. False when it can't begin.
    Function<bool, std::string> StartRecognize;
    Function<bool> IsRecognizing;
    Action<> CancelRecognize;
};
SpeechRecognizer& GetRecognizer();

}  // namespace QZ::AudioWraper

/// Takes the messages of a phone's plug-in, which finds it in the scene by name.
class AudioRecognizeReceiver : public engine::Component {
    DESCRIBE(AudioRecognizeReceiver, engine::Component)
public:
    void OnCreated() override;
    void OnResult(const std::string& text);
    void OnError(const std::string& text);
};
