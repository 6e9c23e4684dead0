#pragma once

#include "shell/boot/GameState.h"

namespace game {

/// Starts the services: the hub with all managers, and everything else that the login needs.
class GameStateStart : public GameState {
public:
    static constexpr eGameState kState = eGameState::Start;

    Task Start() override;

private:
    static void InitializeLumox();
};

}  // namespace game
