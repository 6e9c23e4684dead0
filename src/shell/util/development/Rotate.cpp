/*
 * Turns an object by adding to an angle of its own, read once at the start, so a rotation set
 * elsewhere is overwritten in the next frame.
 */
#include "shell/util/development/Rotate.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"

namespace game {

DESCRIBE_MEMBERS(Rotate)

void Rotate::OnFrame() {
    // Scaled by the frame's time, so the speed doesn't depend on the frame rate: 0.5 seconds add
    // 50 degrees.
    angle.y += 100 * GetClock().delta;
    GetSceneObject().SetAngles(angle);
}

}  // namespace game
