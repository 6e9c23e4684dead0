/*
 * Blends two camera framings with separate factors for position, pitch and yaw. Rotations are
 * split into Euler angles and rebuilt with a roll of 0. One style interpolates the look-at point
 * and the distance, the other interpolates the camera's position and derives the look-at point
 * from it.
 */
#include "characters/cameras/CameraFraming.h"

namespace game {

/// Not clamped: a custom curve may overshoot.
template <class T>
static T Mix(const T& from, const T& to, float factor) {
    return from + (to - from) * factor;
}

CameraFraming CameraFraming::Lerp(const CameraFraming& from, const CameraFraming& to, LerpStyle style,
                                  float interpolatePos, float interpolatePitch, float interpolateYaw) {
    if (interpolatePos >= 1 && interpolatePitch >= 1 && interpolateYaw >= 1) return to;
    // A style still left at determineAtRunTime isn't resolved here: the result jumps straight to
    // the new framing.
    if (style != LerpStyle::keepTargetOnScreen && style != LerpStyle::positionToPosition) return to;

    const Vec3 fromAngles = ToEuler(from.rotation);
    const Vec3 toAngles = ToEuler(to.rotation);
    const float pitch = LerpAngle(fromAngles.x, toAngles.x, interpolatePitch);
    const float yaw = LerpAngle(fromAngles.y, toAngles.y, interpolateYaw);
    CameraFraming blend{Mix(from.lookAt, to.lookAt, interpolatePos), FromEuler(pitch, yaw, 0),
                        Mix(from.distFromLookAt, to.distFromLookAt, interpolatePos)};
    if (style == LerpStyle::positionToPosition) {
        const Vec3 position = Mix(from.CalculatePosition(), to.CalculatePosition(), interpolatePos);
        // The reverse of CalculatePosition: with a distance of 4, the look-at point lies 4 in
        // front of the blended position.
        blend.lookAt = position + blend.rotation * worldForward * blend.distFromLookAt;
    }
    return blend;
}

}  // namespace game
