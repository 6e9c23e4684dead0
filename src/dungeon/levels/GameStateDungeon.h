#pragma once

#include "dungeon/items/ItemInstance.h"
#include "dungeon/items/SpiritInstance.h"
#include "service/ResponseCode.h"
#include "shell/boot/GameState.h"

namespace QZ::Lumox {
class Game;
struct Player;
}  // namespace QZ::Lumox

namespace game {

class DungeonModel;
class InventoryComponent;

/// A dungeon run: loads the level, fills it with what the server has chosen, brings the player in, and reports the end
/// of the run.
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

    /// Commits what was found in the run and reports it. Once the server has accepted that, later calls answer Success
    /// and send nothing.
    void CompleteDungeon(const ResponseHandler& callback);
    /// Reports what was found, without keeping it.
    void FailDungeon();
    /// Completes the run and shows what was found, or the statistics if the player is dead. Calls back when the player
    /// goes on.
    void ShowSuccessDialogue(const ResponseHandler& callback);

    /// Reports the end of the run, saves the character, and enters the overworld.
    void GoToOverworld(bool dungeonCompleted);
    /// The same for another dungeon that follows at once.
    void GoToDungeon(DungeonModel& next);

private:
    /// What was found since the last report.
    struct Loot {
        ItemList items;
        SpiritList spirits;
    };

    /// False if the level has no place for the player.
    bool InitializeScene();
    SceneObject* FindSpawnPoint() const;
    void CreatePlayer(const SceneObject& spawnPoint);
    static void PopulateZones();
    void OnPlayerLeft(QZ::Lumox::Game& session, QZ::Lumox::Player& player);

    void CommitLoot(InventoryComponent& inventory);
    void ShowLeaderboard(DungeonModel* dungeon, const Delegate<void()>& onContinue);
    void ShowLoot(const Loot& loot, const std::vector<int32_t>& spiritsSeen, const ResponseHandler& callback);
    void FinishSuccessDialogue(const ResponseHandler& callback);
    /// Asks the player to take note if that fails, and calls back in any case.
    void SaveCharacter(const Delegate<void()>& callback);

    /// Is reported with the next completion: the server hasn't accepted it yet.
    Loot unreported;
    bool wasVerified = false;
};

}  // namespace game
