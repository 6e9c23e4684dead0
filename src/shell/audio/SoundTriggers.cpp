/*
 * Turns engine callbacks into sounds. The touch triggers share Post, which sends an event by its
 * name, while the ambient trigger and the button send theirs by number. Footsteps don't use
 * events: OnStarted prepares an AudioSource, which OnFrame then plays whenever the animation curve
 * asks for it.
 */
#include "shell/audio/SoundTriggers.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Clock.h"
#include "engine/stage/animation/Animator.h"
#include "shell/audio/CorvaneAudio.h"

namespace game {

DESCRIBE_MEMBERS(CorvaneAmbientEventTrigger, eventType)
DESCRIBE_MEMBERS(CorvaneButtonSound)
DESCRIBE_MEMBERS(SoundEventTriggerComponent, eventTrigger)
DESCRIBE_MEMBERS(AudioEventTrigger, m_AudioEvent)
DESCRIBE_MEMBERS(OnClickAudioEventTrigger)
DESCRIBE_MEMBERS(OnDoubleClickAudioEventTrigger)
DESCRIBE_MEMBERS(OnPressAudioEventTrigger)
DESCRIBE_MEMBERS(OnDragStartAudioEventTrigger)
DESCRIBE_MEMBERS(OnDragEndAudioEventTrigger)
DESCRIBE_MEMBERS(OnDragOutAudioEventTrigger)
DESCRIBE_MEMBERS(FootstepController, footstepPrefab, animator)

void CorvaneAmbientEventTrigger::OnEnabled() {
    startDelay = 2;
}

// Once the delay has reached zero, the early return blocks the later frames, so each activation
// posts one start.
void CorvaneAmbientEventTrigger::OnFrame() {
    if (startDelay <= 0) return;
    startDelay -= GetClock().delta;
    if (startDelay <= 0) CorvaneAudio::PostEvent(eventType, true, &GetSceneObject());
}

// This is posted even if the delay hasn't run out, so a stop can come without a start.
void CorvaneAmbientEventTrigger::OnDisabled() {
    CorvaneAudio::PostEvent(eventType, false, &GetSceneObject());
}

void CorvaneButtonSound::OnClick() {
    CorvaneAudio::PostEvent(eSoundEvent::SFX_UI_ButtonClick, true, &GetSceneObject());
}

void SoundEventTriggerComponent::OnCreated() {
    if (eventTrigger != eSoundEvent::None) event = CorvaneAudio::EventString(eventTrigger);
}

void AudioEventTrigger::Post() {
    CorvaneAudio::PostEvent(m_AudioEvent, true, &GetSceneObject());
}

// Each early return leaves footstepSource null, and OnFrame then does nothing.
void FootstepController::OnStarted() {
    if (!animator) animator = GetSceneObject().GetBelow<Animator>();
    if (!animator) return LogError("FootstepController: Unable to obtain Animator component!");
    if (!footstepPrefab) return;
    SceneObject& step = Clone(*footstepPrefab);
    step.SetPosition(GetSceneObject().GetPosition());
    step.SetRotation(GetSceneObject().GetRotation());
    footstepSource = step.Get<AudioSource>();
}

void FootstepController::OnFrame() {
    if (!animator || !footstepSource) return;
    // The comparisons are exact, and values between 0 and 1 change nothing: the samples 0, 0.5, 1,
    // 1, 0, 1 play two steps.
    const float curve = animator->GetFloat("event_footsteps");
    if (curve == 0) isFootUp = true;
    if (curve != 1 || !isFootUp) return;
    isFootUp = false;
    // The pitch varies between 0.94 and 1.03, so that repeated steps don't sound the same.
    footstepSource->pitch = 1 + GetRandom().Range(-0.06f, 0.03f);
    footstepSource->Play();
}

}  // namespace game
