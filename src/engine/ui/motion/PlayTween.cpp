/*
 * Passes a click or a call of Play on to the tweens of one group.
 */
#include "engine/ui/motion/PlayTween.h"

#include "engine/base/Describe.h"
#include "engine/ui/motion/Tween.h"

namespace engine {

DESCRIBE_MEMBERS(PlayTween, target, group, includeChildren, direction, Play)

void PlayTween::Play(bool forward) {
    const SceneObject& object = target ? *target : GetSceneObject();
    for (Tween* tween : includeChildren ? object.GetAllBelow<Tween>(Search::All) : object.GetAll<Tween>()) {
        if (tween->group != group) continue;
        if (direction == PlayDirection::Toggle) {
            // At 0 it goes forward; elsewhere it turns round, so one that has played to 1 goes
            // back.
            tween->Play(tween->GetFactor() == 0 || !tween->PlaysForward());
        } else {
            // Reverse turns `forward` over: false plays forward.
            tween->Play(forward == (direction == PlayDirection::Forward));
        }
    }
}

void PlayTween::OnClick() {
    if (IsActiveAndEnabled()) Play(true);
}

}  // namespace engine
