#pragma once

#include "core/Names.h"

#include <vector>

namespace game {

class CharacterModel;
class SpawnCombination;

/// Decides which enemies a spawner puts at its locations.
class ISpawningLogic {
public:
    virtual ~ISpawningLogic() = default;

    /// The next enemy's model. Null ends the spawner's run.
    virtual CharacterModel* GetModelToSpawn() = 0;
    /// Chooses a new group, if the logic uses groups.
    virtual void CreateCombination() {}
    /// The current group, or null.
    virtual const SpawnCombination* GetCombination() const = 0;
    /// Replaces the group. The next enemy has the index that was reached in the old one.
    virtual void SetCombination(const SpawnCombination&) {}
    /// All groups that CreateCombination chooses from.
    virtual std::vector<std::vector<CharacterModel*>> GetCombinationsAvailable() const { return {}; }
};

}  // namespace game
