/*
 * Turns a clip into a voice for the mixer and tracks by the clock when the sound ends, so
 * IsPlaying() needs no answer from the mixer. Play() fills in the voice before handing it over;
 * afterwards this code touches just its volume and stop flag, which are atomic since the mixer may
 * run on another thread. Enabled sources stand in a shared list, which Find() searches.
 */
#include "engine/audio/AudioSource.h"

#include "engine/audio/Mixer.h"
#include "engine/audio/Sounds.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <limits>

namespace engine {

DESCRIBE_MEMBERS(AudioSource, clip, event, playsWhenShown, loops, volume, pitch)
DESCRIBE_MEMBERS(SoundGroup, volume)
DESCRIBE_MEMBERS(AudioListener)

static Global<std::vector<Ref<AudioSource>>> sources;

std::vector<Ref<AudioSource>> AudioSource::Find(std::string_view event) {
    std::vector<Ref<AudioSource>> found;
    std::ranges::copy_if(*sources, std::back_inserter(found), [&](auto& source) { return source->event == event; });
    return found;
}

void AudioSource::Play() {
    Stop();
    if (!clip || pitch <= 0 || !IsActiveAndEnabled()) return;
    // One second of clip at pitch 2 ends after 0.5 seconds. Infinity keeps a loop playing until
    // Stop() sets 0.
    end = loops ? std::numeric_limits<double>::infinity() : GetClock().RealTime() + clip->GetLength() / pitch;
    voice = std::make_shared<Voice>();
    voice->samples = clip->ShareSamples();
    voice->channels = clip->GetChannels();
    voice->frequency = clip->GetFrequency() * pitch;
    voice->loops = loops;
    // Sets the volume before the mixer sees the voice; otherwise it could start at the default of
    // 1.
    OnLateFrame();
    PlayAloud(voice);
}

void AudioSource::Stop() {
    end = 0;
    if (voice) voice->isStopped = true;
    voice = nullptr;
}

bool AudioSource::IsPlaying() const {
    return GetClock().RealTime() < end;
}

void AudioSource::OnEnabled() {
    sources->push_back(this);
    if (playsWhenShown) Play();
}

void AudioSource::OnLateFrame() {
    if (!voice) return;
    const auto* group = GetSceneObject().GetInParents<SoundGroup>();
    voice->volume = volume * (group ? group->volume : 1) * GetMasterVolume();
}

void AudioSource::OnDisabled() {
    std::erase(*sources, Ref<AudioSource>(this));
    Stop();
}

}  // namespace engine
