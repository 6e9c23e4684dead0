#pragma once

#include "core/Names.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/contacts/Cast.h"

namespace game {

class DynamicVisibilityComponent;

/// Fades out obstacles between a camera and the player, and fades them back in afterwards.
class ObstacleFader {
public:
    /// Call this every frame.
    void Update(const Camera& camera, const Vec3& targetPosition);

private:
    void FadeOutObstacles();
    void FadeInTheRest();

    std::vector<Ref<DynamicVisibilityComponent>> fadingComponents;
    /// The hits of the last ray cast, the nearest first.
    std::vector<CastHit> rayHits;
    double lastObstacleUpdate = 0;
};

}  // namespace game
