#pragma once

#include "dungeon/spawning/ISpawningLogic.h"
#include "dungeon/spawning/SpawnCombination.h"

namespace game {

/// Spawns the enemies that the server has listed for a spawner, each with its experience and drops.
class ServerSpawning : public ISpawningLogic {
public:
    /// Also preloads the enemies. Throws std::invalid_argument for an unknown character.
    explicit ServerSpawning(const QZ::Lumox::SocketData::SpawnerData& spawnerData);

    /// The next enemy; null after the last one.
    SpawnCombination::ServerData GetCharacterDataToSpawn();
    /// Always null: the enemy's data name its model.
    CharacterModel* GetModelToSpawn() override;
    const SpawnCombination* GetCombination() const override { return &_spawnCombination; }

private:
    SpawnCombination _spawnCombination;
    int32_t _currentModel = 0;
};

}  // namespace game
