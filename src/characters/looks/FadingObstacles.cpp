/*
 * On start, gives each object below this one that has a MeshRenderer and lies on the "Obstacle"
 * layer a DynamicVisibilityComponent, unless it already has one.
 */
#include "characters/looks/FadingObstacles.h"

#include "characters/looks/DynamicVisibilityComponent.h"
#include "engine/base/Describe.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE_MEMBERS(FadingObstacles)

void FadingObstacles::OnStarted() {
    for (const auto* renderer : GetSceneObject().GetAllBelow<MeshRenderer>()) {
        SceneObject& obstacle = renderer->GetSceneObject();
        if (obstacle.GetLayer() == FindLayer("Obstacle")) obstacle.GetOrAdd<DynamicVisibilityComponent>();
    }
}

}  // namespace game
