/*
 * Gives game code one place to query and steer an animator with either enumeration members or raw
 * hashes, which AnimationName converts implicitly. Initialize binds the animator and has to come
 * before the other calls: CrossFade and the layer weights use it unchecked, whereas
 * SetPlaybackSpeed does nothing without it.
 */
#pragma once

#include "characters/moves/animation/AnimationNames.h"

#include <vector>

namespace game {

/// Base of the components through which game code drives a character's animator. The queries need a bound animator.
class AnimatorFacade : public Component {
    DESCRIBE(AnimatorFacade, Component)
public:
    using Names = std::vector<AnimationName>;

    // An override has to call this one, or the animator stays unbound.
    virtual void Initialize(Animator* animator) { _animator = animator; }

    bool HasAnimator() const { return bool(_animator); }
    void SetPlaybackSpeed(float speed);
    void CrossFade(AnimationName state, float transitionDuration, int layer = 0) {
        _animator->CrossFade(state.hash, transitionDuration, layer);
    }
    // Plays the state that is already current from normalized time 0.
    void RestartCurrentAnimation(int layer = 0) { _animator->Play(_animator->GetCurrentState(layer).path, layer, 0); }

    /// In seconds.
    float GetCurrentStateLength(int layer = 0) const { return _animator->GetCurrentState(layer).length; }
    float GetNormalizedTime(int layer = 0) const { return _animator->GetCurrentState(layer).normalizedTime; }
    // A state whose time runs on past 1 continues to count as finished.
    bool HasAnimationFinished(int layer = 0) const { return GetNormalizedTime(layer) >= 1; }
    bool IsInTransition(int layer = 0) const { return _animator->IsInTransition(layer); }
    AnimationClip* GetPrimaryAnimationClip(int layer = 0) const { return _animator->GetCurrentClip(layer); }
    bool IsInCharacterState(const Names& states) const { return IsInCharacterState(0, states); }
    // Looks at the current state only, so the target of a running transition doesn't match yet.
    bool IsInCharacterState(int layer, const Names& states) const {
        return IsAnyOf(_animator->GetCurrentState(layer), states);
    }

    /// 0 when no layer has the name.
    int GetLayerIndex(std::string_view name) const;
    float GetLayerWeight(int layer) const { return _animator->GetLayerWeight(layer); }
    void SetLayerWeight(int layer, float weight) { _animator->SetLayerWeight(layer, weight); }
    // An unknown name changes layer 0, since that is what GetLayerIndex returns for it.
    void SetLayerWeight(std::string_view layer, float weight) { SetLayerWeight(GetLayerIndex(layer), weight); }

protected:
    AnimatorFacade() = default;
    static bool IsAnyOf(const AnimatorState& state, const Names& states);

    Ref<Animator> _animator;
};

}  // namespace game
