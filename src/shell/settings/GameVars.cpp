/*
 * Keeps the lives and the pause flag in state with the lifetime of an account; the replication
 * hooks decide whether a pause counts.
 */
#include "shell/settings/GameVars.h"

#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "shell/events/ReplicatedEvent.h"

namespace game::GameVars {

namespace {
struct State {
    int32_t livesRemaining = 2;
    bool isPaused = false;
};
Global<State> state(Lifetime::Account);

bool IsLocalGame() {
    return GetReplicationHooks().isLocalGame();
}
}  // namespace

int32_t& livesRemaining() {
    return state->livesRemaining;
}

bool paused() {
    return IsLocalGame() && state->isPaused;
}

void SetPaused(bool value) {
    // The flag is stored in any game, but the clock changes only in a local one.
    state->isPaused = value;
    if (IsLocalGame()) GetClock().scale = value ? 0 : 1;
}

}  // namespace game::GameVars
