/*
 * Provides extra ground for a navigation mesh scan through temporary objects, each with the
 * component's mesh and transform and a layer chosen by the caller. The component itself draws
 * nothing and can be removed from all objects at once.
 */
#include "characters/navigation/authoring/AStarPathfindingGenerationTimeGeo.h"

#include "engine/base/Describe.h"
#include "engine/scene/World.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(AStarPathfindingGenerationTimeGeo, mesh)

SceneObject* AStarPathfindingGenerationTimeGeo::CreateTempGameObject(int obstacleLayer) const {
    if (!mesh) return nullptr;
    auto& standIn = SceneObject::Create("Generation Time Geo DELETE NO CHECK IN");
    standIn.Add<MeshRenderer>().mesh = mesh;
    standIn.SetLayer(obstacleLayer);
    standIn.SetPosition(GetSceneObject().GetPosition());
    standIn.SetRotation(GetSceneObject().GetRotation());
    standIn.SetLocalScale(GetSceneObject().GetLocalScale());
    return &standIn;
}

void AStarPathfindingGenerationTimeGeo::DestroyGenerationTimeGeoObjects() {
    for (auto* geometry : World::Get().GetAll<AStarPathfindingGenerationTimeGeo>()) DestroyNow(geometry);
}

SceneObject& AStarPathfindingGenerationTimeGeo::InitGenerationtimeGeo() {
    auto& object = SceneObject::Create("Generation Time Geo");
    // The new component has no mesh yet, so CreateTempGameObject returns null until one is
    // assigned.
    object.Add<AStarPathfindingGenerationTimeGeo>();
    return object;
}

}  // namespace game
