#pragma once

#include "characters/moves/animation/AnimatorFacade.h"

#include <set>

namespace game {

/// Animates a character of the action game: typed parameters, and the events that its clips signal through parameters.
class AnimationController : public AnimatorFacade {
    DESCRIBE(AnimationController, AnimatorFacade)
public:
    Delegate<void(eAnimationEvent)> onAnimationEventBegin;
    Delegate<void(eAnimationEvent)> onAnimationEventSustain;
    Delegate<void(eAnimationEvent)> onAnimationEventEnd;
    /// The events that are checked every frame. Initialize clears the list.
    std::vector<eAnimationEvent> _monitoredAnimationEvents;

    void Initialize(Animator* animator) override;

    void SetDesiredState(int stateCommand);
    bool IsDesiredState(int stateCommand) const { return _animator->GetInteger("State") == stateCommand; }
    bool IsCharacterStateNext(const Names& states) const { return IsCharacterStateNext(0, states); }
    bool IsCharacterStateNext(int layer, const Names& states) const {
        return IsAnyOf(_animator->GetNextState(layer), states);
    }
    // The same two queries for raw hashes.
    bool IsInState(const Names& hashes) const { return IsInCharacterState(hashes); }
    bool IsInState(int layer, const Names& hashes) const { return IsInCharacterState(layer, hashes); }
    bool IsStateNext(const Names& hashes) const { return IsCharacterStateNext(hashes); }
    bool IsStateNext(int layer, const Names& hashes) const { return IsCharacterStateNext(layer, hashes); }

    float GetFloat(AnimationName parameter) const { return _animator->GetFloat(parameter.hash); }
    int GetInteger(AnimationName parameter) const { return _animator->GetInteger(parameter.hash); }
    bool GetBool(AnimationName parameter) const { return _animator->GetBool(parameter.hash); }
    void SetFloat(AnimationName parameter, float value) { _animator->SetFloat(parameter.hash, value); }
    void SetInteger(AnimationName parameter, int value) { _animator->SetInteger(parameter.hash, value); }
    void SetBool(AnimationName parameter, bool value) { _animator->SetBool(parameter.hash, value); }
    /// Moves the parameter smoothly towards the value over the next frames.
    void SetFloat(AnimationName parameter, float value, float dampTime) {
        StartTask(Damp(parameter.hash, value, dampTime));
    }

    bool IsEventActive(eAnimationEvent eventType) const { return GetFloat(eventType) > 0.9f; }
    void MonitorAnimEvent(eAnimationEvent evt);

    void OnFrame() override;

private:
    Task Damp(AnimatorHash parameter, float value, float dampTime);

    std::set<eAnimationEvent> activeEvents;
};

}  // namespace game
