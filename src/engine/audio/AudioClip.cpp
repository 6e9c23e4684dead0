/*
 * Reads WAV files into clips of float samples, with the channels interleaved and the file's
 * channel count and frequency kept. A clip's samples are shared and are replaced as a whole when
 * they change, so a holder of the earlier vector keeps it unaltered.
 */
#include "engine/audio/AudioClip.h"

#include "engine/assets/AssetReader.h"
#include "engine/base/Describe.h"

#include <SDL.h>
#include <algorithm>
#include <stdexcept>

namespace engine {

DESCRIBE_MEMBERS(AudioClip)

static const AssetReader sounds({".wav"}, [](AssetFile& file) -> std::unique_ptr<AudioClip> {
    SDL_AudioSpec format;
    Uint8* bytes = nullptr;
    Uint32 size = 0;
    SDL_RWops* reader = SDL_RWFromConstMem(file.bytes.data(), static_cast<int>(file.bytes.size()));
    // The 1 lets SDL close the reader, even when loading fails.
    if (!SDL_LoadWAV_RW(reader, 1, &format, &bytes, &size)) return file.Refuse(SDL_GetError());
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> release(bytes, SDL_FreeWAV);

    SDL_AudioCVT converter;
    const int change = SDL_BuildAudioCVT(&converter, format.format, format.channels, format.freq, AUDIO_F32SYS,
                                         format.channels, format.freq);
    if (change < 0) return file.Refuse(SDL_GetError());
    // SDL converts in place, so the buffer needs room for the largest intermediate size.
    std::vector<Uint8> converted(size_t(size) * std::max(converter.len_mult, 1));
    std::copy_n(bytes, size, converted.begin());
    converter.buf = converted.data();
    converter.len = converter.len_cvt = static_cast<int>(size);
    // Nothing is to be done for 0; the length set above then already holds.
    if (change > 0) SDL_ConvertAudio(&converter);

    // For example, 1000 bytes of 16-bit stereo become 2000 bytes of floats, which are 500 samples
    // or 250 frames.
    const int frames = converter.len_cvt / int(sizeof(float)) / format.channels;
    auto clip = std::make_unique<AudioClip>(frames, format.channels, format.freq);
    clip->SetSamples({reinterpret_cast<const float*>(converted.data()), size_t(frames) * format.channels});
    return clip;
});

AudioClip::AudioClip(int frames, int channels, int frequency) : channels(channels), frequency(frequency) {
    if (frames < 0 || channels <= 0 || frequency <= 0) throw std::invalid_argument("no sound can have this form");
    samples = std::make_shared<std::vector<float>>(size_t(frames) * channels);
}

void AudioClip::SetSamples(std::span<const float> part, int firstFrame) {
    // Positions count frames: in stereo, frame 10 starts at sample 20. A negative frame counts as
    // 0.
    const size_t start = size_t(std::max(firstFrame, 0)) * channels;
    if (start + part.size() > samples->size()) throw std::out_of_range("the samples don't fit into the clip");
    auto changed = std::make_shared<std::vector<float>>(*samples);
    std::ranges::copy(part, changed->begin() + start);
    samples = std::move(changed);
}

}  // namespace engine
