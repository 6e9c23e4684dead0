#pragma once

#include "core/Names.h"
#include "engine/stage/Camera.h"
#include "engine/stage/Cast.h"

namespace game {

class DynamicVisibilityComponent;

/// Fades what stands between a camera and the player, and fades it back in afterwards.
class ObstacleFader {
public:
    /// One frame's step.
    void Update(const Camera& camera, const Vec3& targetPosition);

private:
    void FadeOutObstacles();
    void FadeInTheRest();

    std::vector<Ref<DynamicVisibilityComponent>> fadingComponents;
    /// Of the last cast, nearest first.
    std::vector<CastHit> rayHits;
    double lastObstacleUpdate = 0;
};

}  // namespace game
