#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"

/// Converts points between spaces, and measures the screen. Nothing uses it yet.
namespace QZ::Util {

/// Transforms a point from the local space of an object with this rotation, position and scale to the world, and back.
Vec3 TransformPoint(const Quat& rotation, const Vec3& startingPosition, const Vec3& localPosition,
                    const Vec3& lossyScale = Vec3(1));
Vec3 TransformPoint(const Vec3& forward, const Vec3& up, const Vec3& startingPosition, const Vec3& localPosition,
                    const Vec3& lossyScale = Vec3(1));
Vec3 InverseTransformPoint(const Quat& rotation, const Vec3& startingPosition, const Vec3& worldPosition,
                           const Vec3& lossyScale = Vec3(1));
Vec3 InverseTransformPoint(const Vec3& forward, const Vec3& up, const Vec3& startingPosition, const Vec3& worldPosition,
                           const Vec3& lossyScale = Vec3(1));

/// In pixels.
Vec2 ScreenSize();
Vec2 ScreenCenter();

}  // namespace QZ::Util
