/*
 * Replays the enemies that the server has listed for a spawner, in the server's order. The
 * constructor looks up and preloads each model and pairs it with its data; afterwards each call
 * hands out the next enemy's data, then null at the end.
 */
#include "dungeon/spawning/ServerSpawning.h"

#include "characters/data/Catalogs.h"
#include "core/runtime/Debug.h"
#include "shell/util/development/DebugSystem.h"

#include <stdexcept>

namespace game {

ServerSpawning::ServerSpawning(const QZ::Lumox::SocketData::SpawnerData& spawnerData) {
    for (const auto& enemy : spawnerData.SpawnedCharacters) {
        CharacterModel* model = CharacterCatalog::Instance().GetModel(enemy.CharacterId);
        // An unknown id ends the construction, so no partly filled spawner remains.
        if (!model) throw std::invalid_argument("There is no character " + std::to_string(enemy.CharacterId));
        // Copies the enemy's data, so it doesn't depend on the lifetime of the message.
        _spawnCombination.AddCharacter(model, std::make_shared<QZ::Lumox::SocketData::CharacterData>(enemy));
        model->Preload();
    }
    if (_spawnCombination.Length() == 0)
        DebugSystem::Log("Failed to spawn at: " + std::to_string(spawnerData.SpawnerIndex));
}

SpawnCombination::ServerData ServerSpawning::GetCharacterDataToSpawn() {
    if (_currentModel >= _spawnCombination.Length()) return nullptr;
    return _spawnCombination.GetCharacterData(_currentModel++);
}

CharacterModel* ServerSpawning::GetModelToSpawn() {
    QZ::Debug::LogWarning("Server spawning should not be directly asked for a character model.");
    return nullptr;
}

}  // namespace game
