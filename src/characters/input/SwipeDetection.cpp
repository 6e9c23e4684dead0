/*
 * Remembers where a press began and calls the callback once, with the main direction, when the
 * finger is further than DetectionThreshold from there.
 */
#include "characters/input/SwipeDetection.h"

#include "characters/input/PressUtil.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(SwipeDetection)

static SwipeDetection::SwipeDirection ToSwipe(const Vec3& direction) {
    using enum SwipeDetection::SwipeDirection;
    // The first match wins, so the diagonal (0.7, 0.7) is up and (-0.7, -0.7) is left.
    if (direction.y > 0.5f) return kUp;
    if (direction.x < -0.5f) return kLeft;
    if (direction.y < -0.5f) return kDown;
    return direction.x > 0.5f ? kRight : kNull;
}

void SwipeDetection::OnFrame() {
    if (PressUtil::GetPressDown()) {
        startPosition = PressUtil::GetPressPosition();
        detect = true;
    }
    if (!detect || !PressUtil::GetPress()) return;
    const Vec3 moved = PressUtil::GetPressPosition() - startPosition;
    if (glm::length(moved) <= DetectionThreshold) return;
    // Stays off until the next press.
    detect = false;
    onSwipe(ToSwipe(Normalize(moved)));
}

}  // namespace game
