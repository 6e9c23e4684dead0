#pragma once

#include "shell/util/BaseComponent.h"

namespace game {

/// Marks an object whose mesh goes into the navigation mesh of a zoned level. The object is gone once the level runs.
class AStarPathfindingWalkableArea : public BaseComponent {
    DESCRIBE(AStarPathfindingWalkableArea, BaseComponent)
public:
    void EnableRendererComponent(bool enable);

    static void RenderAllAStarPathfindingWalkableAreas(bool turnOn);
    static void DestroyWalkableAreaObjects();
};

}  // namespace game
