#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "shell/events/GameEvent.h"

#include <optional>

namespace engine {
class StateMachine;
}

namespace game {

/// The states of the client, from its start to the running game.
ENUM(eGameState, DebugStartScreen = 0, Download, Start, Login, LoadGame, Overworld, Dungeon, StartLocalDungeon)

struct GameStateChangedEvent : GameEvent {
    eGameState oldState = eGameState::DebugStartScreen;
    eGameState newState = eGameState::DebugStartScreen;
};

/// Gives lower folders access to the running game's state machine.
struct GameStateHooks {
    Delegate<std::optional<eGameState>()> getState;
    /// The state machine that leads the running game from view to view; null in all other states.
    Delegate<StateMachine*()> getFlow;
};
GameStateHooks& GetGameStateHooks();

/// None before the first state.
inline std::optional<eGameState> GetGameState() {
    return GetGameStateHooks().getState();
}
inline StateMachine* GetGameFlow() {
    return GetGameStateHooks().getFlow();
}

}  // namespace game
