#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Where the players of a level begin. The level has one object of this name.
class PlayerSpawnPoints : public Component {
    DESCRIBE(PlayerSpawnPoints, Component)
public:
    /// One for each player, by the player's index in the session.
    std::vector<Ref<SceneObject>> spawnPoints;

    /// The local player's place. A player beyond the end of the list shares the last one; null if there is none.
    SceneObject* GetLocalSpawnPoint() const;
};

/// Marks a spawn point for the level's authors. The marker isn't seen in the running game.
class PlayerSpawnPoint : public Component {
    DESCRIBE(PlayerSpawnPoint, Component)
public:
    void OnStarted() override;
};

}  // namespace game
