#pragma once

#include "characters/control/PlayerController.h"
#include "characters/stats/CombatTypes.h"

namespace game {

/// Gives the player a share of the maximum health or mana, more with a good healing or recovery rating. The effect that
/// shows it is null for other resources; it belongs to the object pools.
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
