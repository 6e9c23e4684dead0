/*
 * Offers one fixed group through the interface of the spawning logics, with a position that
 * survives a change of the group if it still fits.
 */
#pragma once

#include "dungeon/spawning/ISpawningLogic.h"
#include "dungeon/spawning/SpawnCombination.h"

namespace game {

/// Spawns the same characters repeatedly, in their order.
class SpecificGroupSpawning : public ISpawningLogic {
public:
    explicit SpecificGroupSpawning(const std::vector<CharacterModel*>& characters);

    CharacterModel* GetModelToSpawn() override;
    // Points into this object, so a later SetCombination() changes what the caller sees.
    const SpawnCombination* GetCombination() const override { return &_spawnCombination; }
    void SetCombination(const SpawnCombination& combination) override {
        _spawnCombination = combination;
        // The new group may be shorter.
        if (_currentModel >= _spawnCombination.Length()) _currentModel = 0;
    }
    std::vector<std::vector<CharacterModel*>> GetCombinationsAvailable() const override {
        return {_spawnCombination.GetCharacters()};
    }

private:
    SpawnCombination _spawnCombination;
    // The next character to spawn: below the group's length, or 0 for an empty group.
    int32_t _currentModel = 0;
};

}  // namespace game
