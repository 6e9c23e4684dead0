#pragma once

#include "characters/cameras/CameraLerp.h"
#include "engine/base/maths/Maths.h"

namespace game {

/// The position and rotation of a camera.
struct CameraPose {
    Vec3 position{0};
    Quat rotation;
};

/// A camera's pose relative to the point that it looks at.
struct CameraFraming {
    Vec3 lookAt{0};
    Quat rotation;
    float distFromLookAt = 0;

    Vec3 CalculatePosition() const { return lookAt - rotation * worldForward * distFromLookAt; }
    CameraPose CalculatePose() const { return {CalculatePosition(), rotation}; }
    /// Position, pitch and yaw each have their own blend factor. The result has no roll.
    static CameraFraming Lerp(const CameraFraming& from, const CameraFraming& to, LerpStyle style, float interpolatePos,
                              float interpolatePitch, float interpolateYaw);
};

}  // namespace game
