#pragma once

#include "shell/util/objects/BaseComponent.h"

namespace game {

/// Marks an object whose mesh becomes part of a zoned level's navigation mesh. The object doesn't exist in the running
/// level.
class AStarPathfindingWalkableArea : public BaseComponent {
    DESCRIBE(AStarPathfindingWalkableArea, BaseComponent)
public:
    void EnableRendererComponent(bool enable);

    static void RenderAllAStarPathfindingWalkableAreas(bool turnOn);
    static void DestroyWalkableAreaObjects();
};

}  // namespace game
