#pragma once

#include "shell/boot/GameState.h"

#include <memory>

namespace QZ::Lumox {
class SocketDataSet;
}

namespace game {

class DungeonModel;

/// Creates an offline game for one player, requests the contents of a dungeon from the server, and enters
/// GameStateDungeon. A dungeon with a level of its own can start without the reply. If the dungeon can't be started,
/// the player returns to the overworld.
class GameStateStartLocalDungeon : public GameState {
public:
    static constexpr eGameState kState = eGameState::StartLocalDungeon;

    // For the transition into this state
    Ref<DungeonModel> Dungeon;
    /// The name of a scene object of the dungeon, or empty.
    std::string SpawnAtGameObject;

    Task Start() override;

    /// Tells the player that the dungeon can't be started, and then enters the overworld.
    static Task FailBackToOverworld();

private:
    /// The content is null if the server has refused.
    void OnLevelInfo(const std::string& levelToLoad, int32_t dungeonLevel,
                     const std::shared_ptr<QZ::Lumox::SocketDataSet>& content);
    void LaunchDungeon(const std::string& levelToLoad, int32_t dungeonLevel);
};

}  // namespace game
