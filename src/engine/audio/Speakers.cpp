/*
 * Opens the system's speakers and lets SDL's audio thread pull samples from the mixer, while
 * Play() adds voices from the caller's thread. If the device can't be opened, a warning is logged
 * and voices are dropped.
 */
#include "engine/audio/Mixer.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"

#include <SDL.h>
#include <string>

namespace engine {

namespace {

class Speakers {
public:
    Speakers() {
        SDL_AudioSpec wanted{};
        wanted.freq = Mixer::kFrequency;
        wanted.format = AUDIO_F32SYS;
        wanted.channels = 2;
        wanted.samples = 1024;
        wanted.userdata = &mixer;
        wanted.callback = [](void* mixer, Uint8* bytes, int size) {
            // SDL counts in bytes: 1024 stereo frames of floats are 8192 bytes, or 2048 samples.
            static_cast<Mixer*>(mixer)->Mix({reinterpret_cast<float*>(bytes), size / sizeof(float)});
        };
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
        if (device) SDL_PauseAudioDevice(device, 0);
        else LogWarning(std::string("The speakers can't be opened: ") + SDL_GetError());
    }
    ~Speakers() {
        // Waits for the system's thread, which calls Mix.
        if (device) SDL_CloseAudioDevice(device);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    void Play(std::shared_ptr<Voice> voice) {
        // Without a device nothing calls Mix(), so added voices would never be removed.
        if (device) mixer.Add(std::move(voice));
    }

private:
    // The callback keeps a pointer to this, so it must stay in place until the device is closed.
    Mixer mixer;
    SDL_AudioDeviceID device = 0;
};

Global<Speakers> speakers;

}  // namespace

void PlayAloud(std::shared_ptr<Voice> voice) {
    if (SDL_WasInit(SDL_INIT_VIDEO)) speakers->Play(std::move(voice));
}

}  // namespace engine
