#pragma once

#include "core/Names.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Sounds.h"
#include "engine/scene/SceneObject.h"
#include "shell/audio/SoundEvents.h"

namespace engine {
class Animator;
}

// Components that give scenes and screens their sounds without any code.

namespace game {

/// Plays a sound while its object is active, from two seconds after the activation on.
class CorvaneAmbientEventTrigger : public Component {
    DESCRIBE(CorvaneAmbientEventTrigger, Component)
public:
    eSoundEvent eventType = eSoundEvent::None;

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    float startDelay = 0;
};

/// A button's click sound, which plays even if the player has switched UI sounds off.
class CorvaneButtonSound : public Component {
    DESCRIBE(CorvaneButtonSound, Component)
public:
    void OnClick() override;
};

/// A SoundTrigger whose event is chosen by number.
class SoundEventTriggerComponent : public SoundTrigger {
    DESCRIBE(SoundEventTriggerComponent, SoundTrigger)
public:
    eSoundEvent eventTrigger = eSoundEvent::None;

    void OnCreated() override;
};

/// Base of the components that play a sound on a touch event of their object.
class AudioEventTrigger : public Component {
    DESCRIBE(AudioEventTrigger, Component)
public:
    std::string m_AudioEvent;

protected:
    void Post();
};

class OnClickAudioEventTrigger : public AudioEventTrigger {
    DESCRIBE(OnClickAudioEventTrigger, AudioEventTrigger)
public:
    void OnClick() override { Post(); }
};

class OnDoubleClickAudioEventTrigger : public AudioEventTrigger {
    DESCRIBE(OnDoubleClickAudioEventTrigger, AudioEventTrigger)
public:
    void OnDoubleClick() override { Post(); }
};

class OnPressAudioEventTrigger : public AudioEventTrigger {
    DESCRIBE(OnPressAudioEventTrigger, AudioEventTrigger)
public:
    void OnPress(bool isDown) override {
        if (isDown) Post();
    }
};

class OnDragStartAudioEventTrigger : public AudioEventTrigger {
    DESCRIBE(OnDragStartAudioEventTrigger, AudioEventTrigger)
public:
    void OnDragStart() override { Post(); }
};

class OnDragEndAudioEventTrigger : public AudioEventTrigger {
    DESCRIBE(OnDragEndAudioEventTrigger, AudioEventTrigger)
public:
    void OnDragEnd() override { Post(); }
};

class OnDragOutAudioEventTrigger : public AudioEventTrigger {
    DESCRIBE(OnDragOutAudioEventTrigger, AudioEventTrigger)
public:
    void OnDragOut(SceneObject&) override { Post(); }
};

/// Plays a step each time that the animation's curve "event_footsteps" rises from 0 to 1.
class FootstepController : public Component {
    DESCRIBE(FootstepController, Component)
public:
    /// A template with the AudioSource of a footstep.
    Ref<SceneObject> footstepPrefab;
    /// If null, the first animator on the object or below it.
    Ref<Animator> animator;

    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<AudioSource> footstepSource;
    bool isFootUp = true;
};

}  // namespace game
