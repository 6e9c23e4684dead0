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

/// A dungeon run: loads the level, adds the contents that the server has chosen, spawns the player, and reports the end
/// of the run.
class GameStateDungeon : public GameState {
public:
    static constexpr eGameState kState = eGameState::Dungeon;
    using ResponseHandler = Delegate<void(QZ::Lumox::eResponseCode)>;

    // For the transition into this state
    Ref<DungeonModel> Dungeon;
    /// The name of a scene object. If it doesn't exist, the level's spawn points are used.
    std::string SpawnAtGameObject;
    /// 0 means the character's own level, within the dungeon's limits.
    int32_t DungeonLevel = 0;

    Task Start() override;
    void End() override;

    /// Stores the loot of the run and reports it. After the server has accepted that, further calls report Success
    /// without a request.
    void CompleteDungeon(const ResponseHandler& callback);
    /// Reports the loot without storing it.
    void FailDungeon();
    /// Completes the run and shows the loot, or the statistics if the player is dead. Calls back when the player
    /// continues.
    void ShowSuccessDialogue(const ResponseHandler& callback);

    /// Reports the end of the run, saves the character, and enters the overworld.
    void GoToOverworld(bool dungeonCompleted);
    /// The same for another dungeon that follows at once.
    void GoToDungeon(DungeonModel& next);

private:
    /// The loot of the run.
    struct Loot {
        ItemList items;
        SpiritList spirits;
    };

    /// False if the level has no place for the player, or the player's character can't be created.
    bool InitializeScene();
    SceneObject* FindSpawnPoint() const;
    bool CreatePlayer(const SceneObject& spawnPoint);
    static void PopulateZones();
    void OnPlayerLeft(QZ::Lumox::Game& session, QZ::Lumox::Player& player);

    Loot GetUnreportedLoot(const InventoryComponent& inventory) const;
    /// Moves the loot to the character's bags.
    void CommitLoot(InventoryComponent& inventory);
    void ShowLeaderboard(DungeonModel* dungeon, const Delegate<void()>& onContinue);
    void ShowLoot(const Loot& loot, const std::vector<int32_t>& spiritsSeen, const ResponseHandler& callback);
    void FinishSuccessDialogue(const ResponseHandler& callback);
    /// Completes the run, saves the character and leaves, even if a request fails. The player is told about failures.
    void CompleteAndLeave(const Delegate<void()>& leave);

    /// Loot in the bags that the server hasn't accepted yet. Each report includes it.
    Loot unreported;
    bool wasVerified = false;
};

}  // namespace game
