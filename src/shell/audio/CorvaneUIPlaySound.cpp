/*
 * Maps the events of a UI object to one sound, which plays when the event matches the trigger.
 * Hover and press each come as a state that goes on and off, and share React. Selection is passed
 * on as hovering, and a click is tested by itself.
 */
#include "shell/audio/CorvaneUIPlaySound.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/events/Input.h"
#include "shell/audio/CorvaneAudio.h"

#include <utility>

namespace game {

DESCRIBE_MEMBERS(CorvaneUIPlaySound, soundEventName, trigger)

void CorvaneUIPlaySound::PlaySound(const std::string& eventName) {
    CorvaneAudio::PostEvent(eventName, true, &GetSceneObject());
}

bool CorvaneUIPlaySound::CanPlay() const {
    // An object without a button can play as long as this component is enabled.
    const auto* button = GetSceneObject().Get<Button>();
    return IsEnabled() && (!button || (button->IsEnabled() && button->IsClickable()));
}

void CorvaneUIPlaySound::React(bool state, SoundTrigger on, SoundTrigger off) {
    // Remembers the state when the trigger is the "on" side, so hovering twice without leaving
    // plays once. The state is stored before CanPlay is asked, so a change during a silent phase
    // counts as well.
    if (trigger == on && std::exchange(isOver, state) == state) return;
    if (CanPlay() && trigger == (state ? on : off)) PlaySound();
}

void CorvaneUIPlaySound::OnEnabled() {
    // CanPlay isn't asked here or in OnDisabled, so the state of a button doesn't matter for these
    // two triggers.
    if (trigger == SoundTrigger::OnEnabled) PlaySound();
}

void CorvaneUIPlaySound::OnDisabled() {
    if (trigger == SoundTrigger::OnDisabled) PlaySound();
}

void CorvaneUIPlaySound::OnHover(bool over) {
    React(over, SoundTrigger::OnMouseOver, SoundTrigger::OnMouseOut);
}

void CorvaneUIPlaySound::OnPress(bool isPressed) {
    React(isPressed, SoundTrigger::OnPress, SoundTrigger::OnRelease);
}

void CorvaneUIPlaySound::OnClick() {
    if (CanPlay() && trigger == SoundTrigger::OnClick) PlaySound();
}

// Losing the selection counts as leaving under any scheme, which also resets isOver.
void CorvaneUIPlaySound::OnSelect(bool isSelected) {
    // A game controller has no pointer: what it selects is what it is over.
    if (!isSelected || GetInput().GetScheme() == ControlScheme::Controller) OnHover(isSelected);
}

}  // namespace game
