/*
 * Turns float parameters of the animator into begin, sustain and end callbacks, by comparing each
 * monitored event with the set of those active at its previous check. Initialize empties both
 * lists, so events have to be registered after it.
 */
#include "characters/moves/animation/AnimationController.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"

namespace game {

DESCRIBE_MEMBERS(AnimationController)

void AnimationController::Initialize(Animator* animator) {
    Super::Initialize(animator);
    _monitoredAnimationEvents.clear();
    activeEvents.clear();
}

void AnimationController::SetDesiredState(int stateCommand) {
    if (_animator) _animator->SetInteger("State", stateCommand);
}

Task AnimationController::Damp(AnimatorHash parameter, float value, float dampTime) {
    while (_animator && _animator->GetFloat(parameter) != value) {
        _animator->SetFloat(parameter, value, dampTime, GetClock().delta);
        co_await NextFrame();
    }
}

void AnimationController::MonitorAnimEvent(eAnimationEvent evt) {
    if (!IsEventActive(evt)) {
        if (activeEvents.erase(evt) > 0) onAnimationEventEnd(evt);
        return;
    }
    // Successive values of 0.5, 0.95, 1 and 0.9 give nothing, begin, sustain and end, as the value
    // must exceed 0.9.
    const bool begins = activeEvents.insert(evt).second;
    if (begins) onAnimationEventBegin(evt);
    else onAnimationEventSustain(evt);
}

void AnimationController::OnFrame() {
    if (!_animator) return;
    // A listener may change the list.
    for (const eAnimationEvent event : std::vector(_monitoredAnimationEvents)) MonitorAnimEvent(event);
}

}  // namespace game
