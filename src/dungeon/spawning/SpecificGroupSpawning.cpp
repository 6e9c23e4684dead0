#include "dungeon/spawning/SpecificGroupSpawning.h"

namespace game {

SpecificGroupSpawning::SpecificGroupSpawning(const std::vector<CharacterModel*>& characters) {
    for (CharacterModel* character : characters) _spawnCombination.AddCharacter(character);
}

CharacterModel* SpecificGroupSpawning::GetModelToSpawn() {
    // The group may have been replaced by a shorter one.
    if (_currentModel >= _spawnCombination.Length()) _currentModel = 0;
    return _spawnCombination.GetCharacter(_currentModel++);
}

}  // namespace game
