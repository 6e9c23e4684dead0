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
    /// What was found in the run.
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

    Loot GetUnreportedLoot(const InventoryComponent& inventory) const;
    /// Puts what was found into the character's bags. Returns what the server doesn't know of yet.
    Loot CommitLoot(InventoryComponent& inventory);
    void ShowLeaderboard(DungeonModel* dungeon, const Delegate<void()>& onContinue);
    void ShowLoot(const Loot& loot, const std::vector<int32_t>& spiritsSeen, const ResponseHandler& callback);
    void FinishSuccessDialogue(const ResponseHandler& callback);
    /// Completes the run, saves the character and leaves, whatever the server says. The player is told what failed.
    void CompleteAndLeave(const Delegate<void()>& leave);

    /// What the server has refused with former completions. The next one reports it again.
    Loot unreported;
    bool wasVerified = false;
};

}  // namespace game
