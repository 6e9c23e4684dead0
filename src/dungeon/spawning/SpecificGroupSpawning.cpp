#include "dungeon/spawning/SpecificGroupSpawning.h"

namespace game {

SpecificGroupSpawning::SpecificGroupSpawning(const std::vector<CharacterModel*>& characters) {
    for (CharacterModel* character : characters) _spawnCombination.AddCharacter(character);
}

CharacterModel* SpecificGroupSpawning::GetModelToSpawn() {
    // A shorter group may have taken the place of the first one.
    if (_currentModel >= _spawnCombination.Length()) _currentModel = 0;
    return _spawnCombination.GetCharacter(_currentModel++);
}

}  // namespace game
