#pragma once

#include "shell/boot/GameState.h"

namespace game {

class DungeonModel;

/// Makes an offline game for one player, and asks the server which level to load for a dungeon. A dungeon with a level
/// of its own needs no answer. The name of the level is left to the GameStateManager.
class GameStateStartLocalDungeon : public GameState {
public:
    static constexpr eGameState kState = eGameState::StartLocalDungeon;

    // For the transition into this state
    Ref<DungeonModel> Dungeon;
    /// The name of a scene object, or empty.
    std::string SpawnAtGameObject;

    Task Start() override;

    Task CreateGame();
    void LaunchDungeon(const std::string& levelToLoad, int32_t dungeonLevel);
};

}  // namespace game
