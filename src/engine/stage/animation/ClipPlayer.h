#pragma once

#include "engine/stage/animation/Animated.h"
#include "engine/stage/animation/AnimationClip.h"

#include <string_view>
#include <vector>

namespace engine {

/// Plays single clips by their names, one at a time. What has states of its own needs an Animator.
class ClipPlayer : public Animated {
    DESCRIBE(ClipPlayer, Animated)
public:
    std::vector<Ref<AnimationClip>> clips;
    /// Plays the first clip whenever the object is shown.
    bool playsWhenShown = true;
    /// 0 holds the clip at its time.
    float speed = 1;

    /// No name stands for the clip that is playing, or else for the first one.
    AnimationClip* FindClip(std::string_view name = {}) const;
    /// Begins the clip anew, or goes on with the one that is playing. False when there is none of this name.
    bool Play(std::string_view name = {});
    void Stop(std::string_view name = {});
    /// Back to the start, without stopping.
    void Rewind(std::string_view name = {});
    bool IsPlaying(std::string_view name = {}) const;

    /// The seconds of the clip that have passed.
    float GetTime() const { return time; }
    /// Shows a moment of the clip that is playing; events on the way aren't called.
    void SetTime(float seconds);

    void OnEnabled() override;

protected:
    void Advance(float seconds) override;

private:
    Ref<AnimationClip> playing;
    float time = 0;
    int startedIn = 0;
};

}  // namespace engine
