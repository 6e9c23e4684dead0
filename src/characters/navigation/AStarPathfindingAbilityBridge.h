#pragma once

#include "shell/events/LevelEvents.h"
#include "shell/util/objects/BaseComponent.h"

namespace engine {
class BoxCollider;
}

namespace game {

/// Spans a gap in the navigation mesh that abilities cross, along its object's forward axis. The areas at its two ends
/// count as connected from the start of the level on.
class AStarPathfindingAbilityBridge : public BaseComponent {
    DESCRIBE(AStarPathfindingAbilityBridge, BaseComponent)
public:
    /// True if a bridge leads directly from one area to the other.
    static bool IsLinked(uint32_t startRegion, uint32_t destRegion);
    /// A change of the mesh renumbers its areas, so the links are recalculated when they are next needed.
    static void NavMeshHasBeenUpdated();
    static void RecalculateAll();
    /// Records this bridge's link.
    void Recalculate() const;

    Vec3 CalculateStartLocation(const BoxCollider* collider) const { return CalculateEnd(collider, -1); }
    Vec3 CalculateDestLocation(const BoxCollider* collider) const { return CalculateEnd(collider, 1); }

    void OnLevelStart(const LevelStartEvent&);
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    Vec3 CalculateEnd(const BoxCollider* collider, float side) const;
};

}  // namespace game
