/*
 * Shows, hides or deletes the marked walkable areas of the whole scene in one call. Deletion takes
 * the entire object with it, not just the marker component.
 */
#include "characters/navigation/authoring/AStarPathfindingWalkableArea.h"

#include "engine/base/Describe.h"
#include "engine/scene/World.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(AStarPathfindingWalkableArea, EnableRendererComponent)

void AStarPathfindingWalkableArea::EnableRendererComponent(bool enable) {
    // An area without a MeshRenderer is left as it is.
    if (auto* renderer = GetSceneObject().Get<MeshRenderer>()) renderer->SetEnabled(enable);
}

void AStarPathfindingWalkableArea::RenderAllAStarPathfindingWalkableAreas(bool turnOn) {
    for (auto* area : World::Get().GetAll<AStarPathfindingWalkableArea>()) area->EnableRendererComponent(turnOn);
}

void AStarPathfindingWalkableArea::DestroyWalkableAreaObjects() {
    // The objects are gathered before the first is destroyed, so that the search through the
    // world's components is over when they start to disappear.
    std::vector<Ref<SceneObject>> objects;
    for (auto* area : World::Get().GetAll<AStarPathfindingWalkableArea>()) objects.push_back(&area->GetSceneObject());
    for (const auto& object : objects) DestroyNow(object.Get());
}

}  // namespace game
