/*
 * Converts speech between the float samples of a clip, 16-bit samples, and the bytes of WAV or
 * AMR. On the way out, GetSpeech reduces a clip to one channel and Encode packs it into AMR
 * frames; on the way back, Decode unpacks them and the samples go into a clip that the caller
 * provides. The functions for files add or skip a header and leave the rest to their plain
 * counterparts. Each call of Encode or Decode has its own codec state, so nothing carries over
 * from one message to the next.
 */
#include "platform/chat/AudioWraper.h"

#include "core/runtime/Debug.h"
#include "engine/audio/AudioClip.h"
#include "engine/base/Global.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstring>
#include <memory>
#include <opencore-amrnb/interf_dec.h>
#include <opencore-amrnb/interf_enc.h>
#include <stdexcept>

namespace QZ::AudioWraper {

static_assert(std::endian::native == std::endian::little, "samples are copied as they stand in memory");

namespace {

constexpr std::string_view kFileHeader = "#!AMR\n";
// The RIFF header, the fmt chunk and the head of the data chunk take 12 + 24 + 8 bytes, as in
// EncodeToWAVFile.
constexpr size_t kWavHeaderSize = 44;
/// The number of data bytes that follow a frame's header byte, by frame type.
constexpr size_t SIZES[] = {12, 13, 15, 17, 19, 20, 26, 31, 5, 6, 5, 5, 0, 0, 0, 0};

template <class T>
std::string ToBytes(std::span<const T> samples) {
    return {reinterpret_cast<const char*>(samples.data()), samples.size_bytes()};
}

template <class T>
std::vector<T> FromBytes(std::string_view bytes) {
    // Bytes that don't fill a whole sample are dropped: 7 bytes give three 16-bit samples. They
    // are copied because the view needn't be aligned for T.
    std::vector<T> samples(bytes.size() / sizeof(T));
    if (!samples.empty()) std::memcpy(samples.data(), bytes.data(), samples.size() * sizeof(T));
    return samples;
}

// Callers name T, since it sets the width of the field: the channel count is an int, but must take
// two bytes.
template <class T>
void Append(std::string& text, T number) {
    text += ToBytes(std::span<const T>(&number, 1));
}

}  // namespace

std::string Encode(std::span<const int16_t> samples, Mode mode, bool dtx) {
    // The library's C functions create and free the state; the pointer frees it even when an
    // exception leaves the function.
    const std::unique_ptr<void, decltype(&Encoder_Interface_exit)> encoder(Encoder_Interface_init(dtx),
                                                                           Encoder_Interface_exit);
    std::string frames;
    std::array<unsigned char, 500> frame;
    // 400 samples give two frames, and the last 80 are left out.
    for (; samples.size() >= PCM_FRAME_SIZE; samples = samples.subspan(PCM_FRAME_SIZE)) {
        // Returns the number of bytes written, which can differ between frames when dtx is on.
        const int size =
            Encoder_Interface_Encode(encoder.get(), static_cast<::Mode>(mode), samples.data(), frame.data(), 0);
        frames.append(frame.begin(), frame.begin() + size);
    }
    return frames;
}

std::vector<int16_t> Decode(std::string_view frames, size_t mostSamples) {
    const std::unique_ptr<void, decltype(&Decoder_Interface_exit)> decoder(Decoder_Interface_init(),
                                                                           Decoder_Interface_exit);
    std::vector<int16_t> samples;
    while (!frames.empty()) {
        // Checked before a frame is decoded, so the result never exceeds the limit: with 400, two
        // frames give 320 samples and a third is left out.
        if (samples.size() + PCM_FRAME_SIZE > mostSamples) {
            Debug::LogWarning("ParseAudio: wavBuffer overflow {0} > {1}", samples.size() + PCM_FRAME_SIZE, mostSamples);
            break;
        }
        // The frame type is in bits 3 to 6 of the header byte. For 0x3C it is 7, so the frame has
        // 31 bytes of data and 32 in all.
        const size_t size = 1 + SIZES[frames[0] >> 3 & 0xF];
        // The decoder gets a pointer without a length, so it would read past the end of a short
        // frame.
        if (frames.size() < size) throw std::invalid_argument("a frame of speech is cut short");
        samples.resize(samples.size() + PCM_FRAME_SIZE);
        // The target is computed after the resize, which may have moved the buffer.
        Decoder_Interface_Decode(decoder.get(), reinterpret_cast<const unsigned char*>(frames.data()),
                                 samples.data() + samples.size() - PCM_FRAME_SIZE, 0);
        frames.remove_prefix(size);
    }
    return samples;
}

std::vector<int16_t> ConvertFloatToShort(std::span<const float> samples) {
    std::vector<int16_t> converted(samples.size());
    // Clamped first, because converting a value outside the range of int16_t is undefined. 0.5
    // becomes 16383, as the fraction is cut off.
    std::ranges::transform(samples, converted.begin(),
                           [](float sample) { return static_cast<int16_t>(std::clamp(sample, -1.0f, 1.0f) * 32767); });
    return converted;
}

std::vector<float> ConvertShortToFloat(std::span<const int16_t> samples) {
    std::vector<float> converted(samples.size());
    // Uses the same factor as the way there, so -32768 comes out slightly below -1.
    std::ranges::transform(samples, converted.begin(), [](int16_t sample) { return sample / 32767.0f; });
    return converted;
}

std::string ConvertFloatToByteArray(std::span<const float> samples) {
    return ToBytes(samples);
}
std::vector<float> ConvertByteArrayToFloat(std::string_view bytes) {
    return FromBytes<float>(bytes);
}
std::string ConvertShortToByteArray(std::span<const int16_t> samples) {
    return ToBytes(samples);
}
std::vector<int16_t> ConvertByteArrayToShort(std::string_view bytes) {
    return FromBytes<int16_t>(bytes);
}

std::vector<float> FetchFirstChannel(std::span<const float> samples, int channels) {
    // The channels are interleaved: with two, samples 0, 2, 4 and so on are taken. channels must
    // not be 0.
    std::vector<float> first(samples.size() / channels);
    for (size_t i = 0; i < first.size(); ++i) first[i] = samples[i * channels];
    return first;
}

std::vector<int16_t> GetSpeech(const AudioClip& clip, int frames) {
    if (clip.GetChannels() > 1) LogWarning("Warning, only compressing one audio channel");
    if (clip.GetFrequency() != FREQUENCY) {
        Debug::LogWarning("Warning, AMR-NB uses 8000 Hz sample rate (WAV file has {0} Hz)", clip.GetFrequency());
    }
    const std::span samples(clip.GetSamples());
    // A frame here is one sample for each channel. The span doesn't check its bounds, so frames
    // must not exceed the length of the clip.
    return ConvertFloatToShort(
        FetchFirstChannel(samples.first(size_t(frames) * clip.GetChannels()), clip.GetChannels()));
}

std::string EncodeToWAV(const AudioClip& clip) {
    // Keeps the channels interleaved, unlike the way to AMR, which takes just the first.
    return ToBytes<int16_t>(ConvertFloatToShort(clip.GetSamples()));
}

std::string EncodeToWAVFile(const AudioClip& clip) {
    const std::string samples = EncodeToWAV(clip);
    const int channels = clip.GetChannels();
    std::string file = "RIFF";
    // The size leaves out the tag and the size field itself: 1000 bytes of samples give 1036.
    Append<uint32_t>(file, kWavHeaderSize + samples.size() - 8);
    file += "WAVEfmt ";
    // The length of the fmt fields that follow; the 1 after it stands for uncompressed PCM.
    Append<uint32_t>(file, 16);
    Append<uint16_t>(file, 1);
    Append<uint16_t>(file, channels);
    Append<uint32_t>(file, clip.GetFrequency());
    // Bytes per second, at two bytes a sample: 8000 Hz on one channel gives 16000.
    Append<uint32_t>(file, clip.GetFrequency() * channels * 2);
    Append<uint16_t>(file, channels * 2);
    Append<uint16_t>(file, 16);
    file += "data";
    Append<uint32_t>(file, samples.size());
    return file + samples;
}

std::string EncodeToAMR(const AudioClip& clip, Mode mode, bool dtx) {
    return Encode(GetSpeech(clip, clip.GetFrameCount()), mode, dtx);
}
std::string EncodeToAMRFile(const AudioClip& clip, Mode mode, bool dtx) {
    return std::string(kFileHeader) + EncodeToAMR(clip, mode, dtx);
}

void DecodeFromAmr(AudioClip& clip, std::string_view data) {
    clip.SetSamples(ConvertShortToFloat(Decode(data)));
}
void DecodeFromAmrFile(AudioClip& clip, std::string_view data) {
    // substr throws when it starts beyond the end, so data shorter than the header is treated as
    // having no frames.
    DecodeFromAmr(clip, data.substr(std::min(data.size(), kFileHeader.size())));
}

void DecodeFromWav(AudioClip& clip, std::string_view data) {
    const std::vector<float> samples = ConvertShortToFloat(FromBytes<int16_t>(data));
    clip.SetSamples(FetchFirstChannel(samples, clip.GetChannels()));
}
void DecodeFromWavFile(AudioClip& clip, std::string_view data) {
    DecodeFromWav(clip, data.substr(std::min(data.size(), kWavHeaderSize)));
}

SpeechRecognizer& GetRecognizer() {
    // Created at the first call and shared by all callers, so the functions that a plug-in fills
    // in are seen everywhere.
    static Global<SpeechRecognizer> recognizer;
    return *recognizer;
}

}  // namespace QZ::AudioWraper
