#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"

namespace game {

/// Turns the way the phone is held into a tilt for parallax effects. Held still, the tilt sinks back to zero.
class ParallaxGyroMonitor {
public:
    /// The output at full tilt.
    float ScaleX = 1;
    float ScaleY = 1;
    /// The yaw and pitch, in degrees, that count as full tilt.
    float InputAngleLimitX = 30;
    float InputAngleLimitY = 30;

    /// The owner calls it once a frame.
    void Update();

    float ValueX() const { return ScaleX * normalized.x; }
    float ValueY() const { return ScaleY * normalized.y; }
    Vec3 Value() const { return {ValueX(), ValueY(), 0}; }
    /// As Euler angles.
    Vec3 RotationValue() const { return {ValueY(), ValueX(), 0}; }

private:
    Vec2 normalized{0};
    /// The identity until the first reading.
    Quat baseAttitude;
};

}  // namespace game
