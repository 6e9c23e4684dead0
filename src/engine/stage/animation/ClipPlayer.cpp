/*
 * Plays one clip at a time on its object. Play picks the clip and shows its start, and Advance
 * moves the time in later frames, shows the new moment and calls the events passed. Stop, Rewind
 * and IsPlaying go by name and leave a clip of another name alone.
 */
#include "engine/stage/animation/ClipPlayer.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE_MEMBERS(ClipPlayer, clips, playsWhenShown, speed)

AnimationClip* ClipPlayer::FindClip(std::string_view name) const {
    if (name.empty() && playing) return playing.Get();
    for (auto& clip : clips) {
        if (clip && (name.empty() || clip->GetName() == name)) return clip.Get();
    }
    return nullptr;
}

bool ClipPlayer::Play(std::string_view name) {
    AnimationClip* clip = FindClip(name);
    if (clip && clip != playing) {
        playing = clip;
        startedIn = GetClock().frame;
        SetTime(0);
    }
    return clip != nullptr;
}

void ClipPlayer::Stop(std::string_view name) {
    if (!IsPlaying(name)) return;
    playing = nullptr;
    time = 0;
}

void ClipPlayer::Rewind(std::string_view name) {
    if (IsPlaying(name)) SetTime(0);
}

bool ClipPlayer::IsPlaying(std::string_view name) const {
    return playing && (name.empty() || playing->GetName() == name);
}

void ClipPlayer::SetTime(float seconds) {
    time = seconds;
    if (playing) playing->Show(time, GetSceneObject());
}

void ClipPlayer::OnEnabled() {
    Super::OnEnabled();
    if (playsWhenShown) Play();
}

void ClipPlayer::Advance(float seconds) {
    // A long frame before its start takes nothing from it.
    if (!playing || startedIn == GetClock().frame) return;
    const AnimationClip& clip = *playing;
    const auto events = clip.Advance(time, seconds * speed);
    clip.Show(time, GetSceneObject());
    // Stopped before the events are called, so that one of them can play the same clip again; a
    // later Stop would end it.
    if (!clip.loops && time >= clip.length) Stop();
    AnimationClip::Call(events, GetSceneObject());
}

}  // namespace engine
