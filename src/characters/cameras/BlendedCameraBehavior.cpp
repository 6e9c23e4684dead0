/*
 * Measures from the clock how far one stack entry has blended in and when its hold is over.
 */
#include "characters/cameras/BlendedCameraBehavior.h"

#include "engine/frame/Clock.h"

namespace game {

BlendedCameraBehavior::BlendedCameraBehavior(CameraLerp* lerp, std::shared_ptr<GameCameraBehavior> behavior)
    : transitionStartTime(GetClock().time),
      lerp(lerp),
      behavior(std::move(behavior)),
      lerpStyle(lerp ? lerp->lerpStyle : LerpStyle::positionToPosition) {}

float BlendedCameraBehavior::CalculateLerpValue() const {
    if (IsTransitionImmediate(lerp.Get())) return 1;
    return float(GetClock().time - transitionStartTime) / lerp->dialogueCameraLerpTime;
}

bool BlendedCameraBehavior::IsFullyBlendedIn() const {
    if (!lerp) return true;
    const float total = lerp->dialogueCameraLerpTime + lerp->hangonTime;
    return IsTransitionImmediate(total) || GetClock().time - transitionStartTime >= total;
}

}  // namespace game
