/*
 * Holds the hooks through which GetGameState and GetGameFlow ask the running game.
 */
#include "shell/events/GameStateEvents.h"

#include "engine/base/Global.h"

namespace game {

GameStateHooks& GetGameStateHooks() {
    static Global<GameStateHooks> hooks;
    return *hooks;
}

}  // namespace game
