/*
 * Records by polling: an open Ear gives what it heard since it was last asked, and its Recording
 * copies that into the clip. This happens in the input phase of the frame, and also before a
 * recording is looked up or stopped, so that answers are up to date. A recording that is full,
 * stopped or without its clip is erased, which also destroys its ear and closes the device.
 * Starting one first stops any other under the same device name.
 */
#include "engine/audio/Microphone.h"

#include "engine/base/Global.h"
#include "engine/base/maths/Maths.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"

#include <SDL.h>
#include <algorithm>
#include <numbers>

namespace engine {

namespace {

/// A microphone that is open.
class Ear {
public:
    virtual ~Ear() = default;
    /// Everything since the last call.
    virtual std::vector<float> Hear() = 0;
};

class SystemEar : public Ear {
public:
    SystemEar(const std::string& device, int frequency) {
        SDL_AudioSpec wanted{};
        wanted.freq = frequency;
        wanted.format = AUDIO_F32SYS;
        wanted.channels = 1;
        wanted.samples = 1024;
        // Without a callback, SDL queues what it hears until Hear() fetches it. The final 0 allows
        // no deviation from the wanted format, so SDL converts and the queue can be read as
        // floats. A null name asks for the default device.
        id = SDL_OpenAudioDevice(device.empty() ? nullptr : device.c_str(), 1, &wanted, nullptr, 0);
        // SDL opens devices paused, and nothing would be queued without this.
        if (id) SDL_PauseAudioDevice(id, 0);
    }
    ~SystemEar() override {
        if (id) SDL_CloseAudioDevice(id);
    }
    bool IsOpen() const { return id != 0; }

    std::vector<float> Hear() override {
        std::vector<float> heard(SDL_GetQueuedAudioSize(id) / sizeof(float));
        // Fewer bytes may arrive than were asked for, so the vector is cut to what was really
        // fetched.
        heard.resize(SDL_DequeueAudio(id, heard.data(), Uint32(heard.size() * sizeof(float))) / sizeof(float));
        return heard;
    }

private:
    SDL_AudioDeviceID id = 0;
};

class ToneEar : public Ear {
public:
    ToneEar(float hertz, int frequency) : hertz(hertz), frequency(frequency) {}

    std::vector<float> Hear() override {
        // The number of frames due since the ear opened, such as 2000 after 0.25 seconds at 8000.
        // The loop makes only those still missing, so the wave continues across calls without gap
        // or repetition.
        const auto now = static_cast<int64_t>((GetClock().RealTime() - start) * frequency);
        std::vector<float> heard;
        for (; frame < now; ++frame) {
            heard.push_back(static_cast<float>(std::sin(2 * std::numbers::pi * hertz * frame / frequency)));
        }
        return heard;
    }

private:
    float hertz;
    int frequency;
    double start = GetClock().RealTime();
    int64_t frame = 0;
};

struct Recording {
    std::string device;
    std::unique_ptr<Ear> ear;
    Ref<AudioClip> clip;
    bool loops = false;
    int position = 0;

    /// False when the clip is full or gone.
    bool GoOn() {
        const std::vector<float> heard = ear->Hear();
        std::span<const float> rest = heard;
        while (clip && !rest.empty()) {
            // Takes no more than fits before the clip's end. With 300 samples heard at position
            // 7900 of 8000, the first 100 fill the clip, and a loop writes the other 200 from
            // frame 0.
            const auto part = rest.first(std::min<size_t>(rest.size(), clip->GetFrameCount() - position));
            clip->SetSamples(part, position);
            position += static_cast<int>(part.size());
            if (position == clip->GetFrameCount()) {
                // What was heard beyond the end is dropped, and the caller erases the recording.
                if (!loops) return false;
                position = 0;
            }
            rest = rest.subspan(part.size());
        }
        return bool(clip);
    }
};

/// Keeps the system's audio library open, since opening it takes a while.
struct SystemSound {
    // SDL counts these calls, so each needs its matching quit, and the speakers can use the same
    // subsystem independently.
    SystemSound() { SDL_InitSubSystem(SDL_INIT_AUDIO); }
    ~SystemSound() { SDL_QuitSubSystem(SDL_INIT_AUDIO); }

    std::vector<std::string> GetMicrophones() const {
        std::vector<std::string> names;
        const int count = SDL_GetNumAudioDevices(1);
        for (int i = 0; i < count; ++i) names.emplace_back(SDL_GetAudioDeviceName(i, 1));
        return names;
    }
    std::unique_ptr<Ear> Open(const std::string& device, int frequency) const {
        auto ear = std::make_unique<SystemEar>(device, frequency);
        return ear->IsOpen() ? std::move(ear) : nullptr;
    }
};
Global<SystemSound> systemSound;

struct Microphones {
    bool arePretended = false;
    std::optional<float> tone;
    std::vector<Recording> recordings;

    void GoOn() {
        std::erase_if(recordings, [](Recording& recording) { return !recording.GoOn(); });
    }
    Recording* Find(const std::string& device) {
        // Catching up first gives a current position and removes recordings that have just become
        // full. The returned pointer holds only until the list changes.
        GoOn();
        auto recording = std::ranges::find(recordings, device, &Recording::device);
        return recording == recordings.end() ? nullptr : &*recording;
    }
};
Global<Microphones> microphones;

// Runs every frame, since the system buffers only a little.
const FramePart recording(Phase::Input, "microphones", [] {
    if (microphones.Exists()) microphones->GoOn();
});

std::unique_ptr<Ear> Open(const std::string& device, int frequency) {
    // With pretended microphones the system's audio is never asked, so tests don't depend on the
    // machine.
    if (!microphones->arePretended) return systemSound->Open(device, frequency);
    return microphones->tone ? std::make_unique<ToneEar>(*microphones->tone, frequency) : nullptr;
}

}  // namespace

std::vector<std::string> GetMicrophones() {
    if (!microphones->arePretended) return systemSound->GetMicrophones();
    return microphones->tone ? std::vector<std::string>{"Tone"} : std::vector<std::string>();
}

MicrophoneRates GetMicrophoneRates(const std::string&) {
    // The system converts between what it hears and what is asked for.
    return {8000, 48000};
}

AudioClip* StartRecording(const std::string& device, int seconds, int frequency, bool loops) {
    // Closes the device before it is opened again. The old recording ends even if the new one then
    // fails to open.
    StopRecording(device);
    std::unique_ptr<Ear> ear = Open(device, frequency);
    if (!ear) {
        LogWarning("The microphone \"" + device + "\" can't be opened");
        return nullptr;
    }
    auto& clip = NewAsset<AudioClip>("Microphone", seconds * frequency, 1, frequency);
    microphones->recordings.push_back({device, std::move(ear), &clip, loops});
    return &clip;
}

bool IsRecording(const std::string& device) {
    return microphones->Find(device) != nullptr;
}

int GetRecordingPosition(const std::string& device) {
    const Recording* recording = microphones->Find(device);
    return recording ? recording->position : 0;
}

void StopRecording(const std::string& device) {
    // Saves what was heard since the last frame, which would be lost with the ear.
    microphones->GoOn();
    std::erase_if(microphones->recordings, [&](const Recording& recording) { return recording.device == device; });
}

void PretendTone(std::optional<float> hertz) {
    microphones->arePretended = true;
    // Affects recordings started from now on; a running one keeps its ear.
    microphones->tone = hertz;
}

}  // namespace engine
