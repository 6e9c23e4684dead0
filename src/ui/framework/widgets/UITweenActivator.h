#pragma once

#include "core/Names.h"
#include "engine/ui/motion/Tween.h"

#include <vector>

namespace game {

/// Plays the tweens of one group on an object together, and tells when all of them have finished.
///
///     UITweenActivator fade(GetSceneObject(), 1, true);
///     fade.PlayReverse();
///     while (fade.IsRunning()) co_await NextFrame();
class UITweenActivator : public Tracked {
public:
    UITweenActivator(const SceneObject& target, int group, bool includeChildren);

    /// Only the tweens of this group are played and changed.
    int Group;
    /// Also when there was nothing to play forward, and later whenever one of the tweens finishes by itself.
    Delegate<void()> onFinished;

    void PlayForward();
    void PlayReverse();
    /// Resets all tweens to their start and stops them.
    void ResetToBeginning();
    void SetDelayTime(float delayTime);
    bool IsRunning() const;
    /// The objects that the tweens change, each once.
    std::vector<SceneObject*> GetAllObjects() const;
    /// Hides their widgets, so that tweens which fade them in can start later.
    void SetObjectsInvisible() const;

private:
    void Play(bool forward);
    void OnTweenFinished();
    /// Those of the group that still exist.
    std::vector<Tween*> GetTweeners() const;

    /// The tweens of all groups.
    std::vector<Ref<Tween>> tweeners;
    std::vector<Ref<Tween>> activeTweeners;
};

}  // namespace game
