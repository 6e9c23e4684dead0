/*
 * Runs a repeated check as a task that the component starts and that never ends by itself.
 */
#include "shell/util/ComponentUpdate.h"

namespace game {

static Task Update(Delegate<void()> update, float seconds) {
    for (;;) {
        // Waiting comes first, so the first call is one interval after the start.
        co_await Seconds(seconds);
        update();
    }
}

TaskHandle StartUpdate(Component& component, Delegate<void()> update, float seconds) {
    return component.StartTask(Update(std::move(update), seconds));
}

}  // namespace game
