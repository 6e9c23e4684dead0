/*
 * Converts points by an object's scale, rotation and position, and takes the screen's size from
 * the input. The overloads with forward and up make a rotation of them and pass it on.
 */
#include "core/util/Spaces.h"

#include "engine/ui/events/Input.h"

namespace QZ::Util {

Vec3 TransformPoint(const Quat& rotation, const Vec3& startingPosition, const Vec3& localPosition,
                    const Vec3& lossyScale) {
    // The scale comes first, along the object's own axes. After the rotation it would stretch
    // along the world's.
    return startingPosition + rotation * (lossyScale * localPosition);
}

Vec3 TransformPoint(const Vec3& forward, const Vec3& up, const Vec3& startingPosition, const Vec3& localPosition,
                    const Vec3& lossyScale) {
    return TransformPoint(LookRotation(forward, up), startingPosition, localPosition, lossyScale);
}

Vec3 InverseTransformPoint(const Quat& rotation, const Vec3& startingPosition, const Vec3& worldPosition,
                           const Vec3& lossyScale) {
    // Undoes the steps in reverse order, with the division last, so no axis of the scale may be
    // zero.
    return glm::inverse(rotation) * (worldPosition - startingPosition) / lossyScale;
}

Vec3 InverseTransformPoint(const Vec3& forward, const Vec3& up, const Vec3& startingPosition, const Vec3& worldPosition,
                           const Vec3& lossyScale) {
    return InverseTransformPoint(LookRotation(forward, up), startingPosition, worldPosition, lossyScale);
}

Vec2 ScreenSize() {
    return {GetInput().GetScreenWidth(), GetInput().GetScreenHeight()};
}

Vec2 ScreenCenter() {
    return ScreenSize() * 0.5f;
}

}  // namespace QZ::Util
