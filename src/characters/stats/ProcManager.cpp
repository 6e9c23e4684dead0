/*
 * Calls a proc's handlers first and stamps the time afterwards, so a handler still reads the time
 * since the previous proc.
 */
#include "characters/stats/ProcManager.h"

#include "engine/frame/Clock.h"

namespace game {

void ProcEvent::Fire(SceneObject* source, SceneObject* target, float amount) {
    if (!onFire) return;
    onFire(source, target, amount);
    lastFireTimestamp = GetClock().time;
}

float ProcEvent::TimeSinceLastProc() const {
    return static_cast<float>(GetClock().time - lastFireTimestamp);
}

}  // namespace game
