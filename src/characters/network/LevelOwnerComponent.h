#pragma once

#include "shell/util/objects/BaseComponent.h"

namespace QZ::Lumox {
struct Player;
}

namespace game {

class EnemyController;
class NetworkOwnershipComponent;
class PlayerController;

/// A component of the session host's character. It transfers the ownership of each enemy to the player who fights it or
/// is nearest to it.
class LevelOwnerComponent : public BaseComponent {
    DESCRIBE(LevelOwnerComponent, BaseComponent)
public:
    static void Register(NetworkOwnershipComponent& component);
    static void Unregister(const NetworkOwnershipComponent& component);
    /// True if the player hosts the session. Null means the only player of a game without a session, who is always the
    /// host.
    static bool IsLevelOwner(const QZ::Lumox::Player* player);
    /// Adds this component if the object is the local player and this client hosts.
    static void AssignLevelOwner(SceneObject& playerObject);

    static void TryTransferOwnership();
    /// Null if the enemy should stay with its owner.
    static PlayerController* CalculateBestOwner(const EnemyController& enemy,
                                                const NetworkOwnershipComponent& component);

    void OnFrame() override;
};

}  // namespace game
