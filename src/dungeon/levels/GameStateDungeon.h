#pragma once

#include "service/ResponseCode.h"
#include "shell/boot/GameState.h"

namespace QZ::Lumox {
class Game;
struct Player;
}  // namespace QZ::Lumox

namespace game {

class DungeonModel;

/// A dungeon run: loads the level, sets the scene up, and reports the end of the run to the server.
class GameStateDungeon : public GameState {
public:
    static constexpr eGameState kState = eGameState::Dungeon;
    using ResponseHandler = Delegate<void(QZ::Lumox::eResponseCode)>;

    // For the transition into this state
    Ref<DungeonModel> Dungeon;
    /// The name of a scene object; without such an object the level's spawn points decide.
    std::string SpawnAtGameObject;
    /// 0 stands for the character's own level, as far as the dungeon allows it.
    int32_t DungeonLevel = 0;

    Task Start() override;
    void End() override;

    /// Call it when the level is there.
    void OnLevelLoaded() { InitializeScene(); }
    void InitializeScene();

    /// Commits what was found in the run and reports it. Once the server has accepted that, later calls answer Success
    /// and send nothing.
    void CompleteDungeon(const ResponseHandler& callback);
    void FailDungeon();
    /// Completes the run and shows what was found, or the statistics if the player is dead. Calls back when the player
    /// goes on.
    void ShowSuccessDialogue(const ResponseHandler& callback);
    /// Reports the end of the run and saves the character.
    void GoToOverworld(bool dungeonCompleted);
    /// Completes this run and saves the character, for another dungeon to follow.
    void GoToDungeon();
};

}  // namespace game
