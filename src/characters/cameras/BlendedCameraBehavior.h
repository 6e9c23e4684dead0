#pragma once

#include "characters/cameras/GameCameraBehavior.h"

#include <memory>

namespace game {

/// An entry of a camera's stack: a behaviour, and how far the camera has blended into it.
struct BlendedCameraBehavior {
    using BlendedCameraOutput = CameraFraming;

    /// The blend starts now. Without a lerp it is immediate.
    BlendedCameraBehavior(CameraLerp* lerp, std::shared_ptr<GameCameraBehavior> behavior);

    static bool IsTransitionImmediate(const CameraLerp* lerp) {
        return !lerp || IsTransitionImmediate(lerp->dialogueCameraLerpTime);
    }
    static bool IsTransitionImmediate(float transitionLength) { return transitionLength <= 0.00001f; }
    bool HasLerpStyleBeenSet() const { return lerpStyle != LerpStyle::determineAtRunTime; }
    /// 0 at the start of the blend and 1 at its end; not clamped.
    float CalculateLerpValue() const;
    /// True once the blend and the hold after it are over.
    bool IsFullyBlendedIn() const;

    double transitionStartTime;
    Ref<CameraLerp> lerp;
    std::shared_ptr<GameCameraBehavior> behavior;
    LerpStyle lerpStyle;
};

}  // namespace game
