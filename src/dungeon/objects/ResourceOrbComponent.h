#pragma once

#include "characters/control/PlayerController.h"
#include "characters/stats/CombatTypes.h"

namespace game {

/// Restores a fraction of the player's maximum health or mana, increased by the healing or recovery rating. Returns the
/// visual effect, which belongs to the object pools; null for other resources.
SceneObject* RestoreResource(SceneObject& player, eResourceType type, float proportion);

/// An orb in the level that restores health or mana to the player who comes near.
class ResourceOrbComponent : public Component, public IAutoPickup {
    DESCRIBE(ResourceOrbComponent, Component)
public:
    float radius = 1.5f;
    /// The share of the maximum.
    float percentage = 0.2f;
    eResourceType resourceType = eResourceType::Health;

    void Pickup(SceneObject& player);
    void AutoPickup(PlayerController& player) override { Pickup(player.GetSceneObject()); }

    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<SceneObject> _player;
};

}  // namespace game
