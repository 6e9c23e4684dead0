/*
 * Copies a given group into a combination and hands out its characters in an endless circle.
 */
#include "dungeon/spawning/SpecificGroupSpawning.h"

namespace game {

SpecificGroupSpawning::SpecificGroupSpawning(const std::vector<CharacterModel*>& characters) {
    for (CharacterModel* character : characters) _spawnCombination.AddCharacter(character);
}

CharacterModel* SpecificGroupSpawning::GetModelToSpawn() {
    CharacterModel* model = _spawnCombination.GetCharacter(_currentModel);
    // With two characters the index runs 0, 1, 0; with none it stays 0.
    if (++_currentModel >= _spawnCombination.Length()) _currentModel = 0;
    return model;
}

}  // namespace game
