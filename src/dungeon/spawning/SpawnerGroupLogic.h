#pragma once

#include "characters/data/CharacterModel.h"
#include "shell/util/objects/BaseComponent.h"

namespace game {

class SpawnerComponent;

/// For testing: puts an enemy of any kind before the local player, with a spawner of its own.
class SpawnerGroupLogic : public BaseComponent {
    DESCRIBE(SpawnerGroupLogic, BaseComponent)
public:
    Task SpawnEnemy(Ref<CharacterModel> characterModel);

private:
    Ref<SpawnerComponent> _spawnerComponent;
};

/// The settings with which the level editor draws spawners.
class SpawnerHelper : public Component {
    DESCRIBE(SpawnerHelper, Component)
public:
    Colour sphereColor{0, 0.5f, 0, 0.2f};
    Colour linkColor{1, 0, 0, 1};
    bool isDebugModeOn = false;
};

}  // namespace game
