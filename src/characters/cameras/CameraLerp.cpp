/*
 * Chooses how to blend two behaviours from the distance between their look-at points, and lists
 * the asset's described members.
 */
#include "characters/cameras/CameraLerp.h"

#include "characters/cameras/GameCameraBehavior.h"
#include "engine/base/Describe.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

DESCRIBE_MEMBERS(CameraLerp, isExpanded, lerpStyle, dialogueCameraLerpTime, hangonTime, dialogueCameraLerpSmoothing,
                 pitchLerpSmoothing, yawLerpSmoothing, animationCurve, curvePitchLerp, curveYawLerp)

LerpStyle CameraLerp::DetermineBestLerpStyle(const GameCameraBehavior* from, const GameCameraBehavior* to) {
    // Squares are compared, so the limit is 0.25, and points exactly 0.5 apart count as different
    // spots. A null behaviour gives positionToPosition.
    const bool isSameSpot =
        from && to && GameUtils::GetDistSqXZ(from->GetLookAt(), to->GetLookAt()) < GameUtils::Square(0.5f);
    return isSameSpot ? LerpStyle::keepTargetOnScreen : LerpStyle::positionToPosition;
}

}  // namespace game
