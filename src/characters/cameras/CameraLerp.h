#pragma once

#include "characters/cameras/LerpSmoothing.h"
#include "engine/assets/DataAsset.h"
#include "engine/base/maths/Curve.h"

namespace game {

class GameCameraBehavior;

/// Whether the look-at point or the camera moves on a straight line during a blend.
ENUM(LerpStyle, keepTargetOnScreen = 0, positionToPosition, determineAtRunTime)

/// How a camera blends into a behaviour.
class CameraLerp : public DataAsset {
    DESCRIBE(CameraLerp, DataAsset)
public:
    using LerpSmoothing = game::LerpSmoothing;
    using LerpStyle = game::LerpStyle;
    static constexpr std::string_view InitialName = "CameraLerp";

    bool isExpanded = false;
    LerpStyle lerpStyle = LerpStyle::determineAtRunTime;
    /// In seconds: the blend, and the hold after it before older behaviours are dropped.
    float dialogueCameraLerpTime = 1.5f;
    float hangonTime = 0;
    /// The easing of position, pitch and yaw, and the curve of each for `custom`.
    LerpSmoothing dialogueCameraLerpSmoothing = LerpSmoothing::slowFastSlow;
    LerpSmoothing pitchLerpSmoothing = LerpSmoothing::slowFastSlow;
    LerpSmoothing yawLerpSmoothing = LerpSmoothing::slowFastSlow;
    Curve animationCurve = Curve::Linear(0, 0, 1, 1);
    Curve curvePitchLerp = Curve::Linear(0, 0, 1, 1);
    Curve curveYawLerp = Curve::Linear(0, 0, 1, 1);

    /// Like every asset, it lives until it is destroyed.
    static CameraLerp& Create() { return NewAsset<CameraLerp>(std::string(InitialName)); }
    /// Keeps the target on screen if both look at about the same spot.
    static LerpStyle DetermineBestLerpStyle(const GameCameraBehavior* from, const GameCameraBehavior* to);
};

}  // namespace game
