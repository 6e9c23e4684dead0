#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// The start positions of the players. The level has one object with this name.
class PlayerSpawnPoints : public Component {
    DESCRIBE(PlayerSpawnPoints, Component)
public:
    /// Indexed by the player's index in the session.
    std::vector<Ref<SceneObject>> spawnPoints;

    /// The local player's start position. Players beyond the end of the list share the last one; null if the list is
    /// empty.
    SceneObject* GetLocalSpawnPoint() const;
};

/// Marks a spawn point for the level's authors. The marker isn't seen in the running game.
class PlayerSpawnPoint : public Component {
    DESCRIBE(PlayerSpawnPoint, Component)
public:
    void OnStarted() override;
};

}  // namespace game
