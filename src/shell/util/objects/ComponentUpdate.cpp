/*
 * Repeats a callback in an endless task on the component. The task waits before it calls, so the
 * first call comes one delay after the start.
 */
#include "shell/util/objects/ComponentUpdate.h"

namespace game::ComponentUpdateManager {

static Task Update(Delegate<void()> update, float seconds) {
    for (;;) {
        co_await Seconds(seconds);
        update();
    }
}

TaskHandle StartUpdate(Component& component, Delegate<void()> update, int numPerSecond) {
    // Leaves before the division by the rate.
    if (numPerSecond <= 0) return {};
    return StartUpdate(component, std::move(update), 1.f / static_cast<float>(numPerSecond));
}

TaskHandle StartUpdate(Component& component, Delegate<void()> update, float delay) {
    return component.StartTask(Update(std::move(update), delay));
}

}  // namespace game::ComponentUpdateManager
