/*
 * Measures how far the phone has turned from a reference attitude that itself follows the phone,
 * so only recent turning counts as tilt.
 */
#include "ui/framework/widgets/ParallaxGyroMonitor.h"

#include "engine/device/Phone.h"
#include "engine/frame/Clock.h"
#include "shell/settings/UserData.h"

#include <algorithm>

namespace game {

// With a limit of 30, an angle of 15 gives 0.5 and one of -45 gives -1. A limit of 0 gives no tilt
// rather than a division by zero.
static float Normalized(float degrees, float limit) {
    return limit != 0 ? std::clamp(DeltaAngle(0, degrees) / limit, -1.f, 1.f) : 0;
}

void ParallaxGyroMonitor::Update() {
    const Gyroscope& gyroscope = GetPhone().gyroscope;
    if (!gyroscope.isOn || !UserData::Instance().MotionEnabled) {
        normalized = Vec2(0);
        return;
    }
    if (baseAttitude == Quat()) baseAttitude = gyroscope.attitude;
    const Vec3 turn = ToEuler(glm::inverse(baseAttitude) * gyroscope.attitude);
    normalized = {Normalized(turn.y, InputAngleLimitX), Normalized(turn.x, InputAngleLimitY)};

    // Rolling the phone is no tilt, so the reference rolls along at once.
    baseAttitude = baseAttitude * FromEuler(0, 0, turn.z);
    // With a delta of 0.1 the reference covers a tenth of the turn that is left.
    baseAttitude = Slerp(baseAttitude, gyroscope.attitude, GetClock().delta);
}

}  // namespace game
