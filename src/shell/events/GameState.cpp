/*
 * Creates the hooks at the first call and returns the same ones afterwards.
 */
#include "shell/events/GameState.h"

#include "engine/base/Global.h"

namespace game {

GameStateHooks& GetGameStateHooks() {
    static Global<GameStateHooks> hooks;
    return *hooks;
}

}  // namespace game
