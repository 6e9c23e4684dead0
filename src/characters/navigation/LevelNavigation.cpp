/*
 * Feeds a level's navigation mesh with geometry and announces when it has been scanned. In a level
 * made of zones, the event that populates them can trigger a build from the meshes of the walkable
 * areas, and the objects used for authoring are destroyed afterwards. The component listens for
 * that event while it is enabled.
 */
#include "characters/navigation/LevelNavigation.h"

#include "characters/navigation/AStarPathfindingAbilityBridge.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "characters/navigation/LevelInterfaces.h"
#include "characters/navigation/authoring/AStarPathfindingGenerationTimeGeo.h"
#include "characters/navigation/authoring/AStarPathfindingRecastCut.h"
#include "characters/navigation/authoring/AStarPathfindingWalkableArea.h"
#include "engine/base/Describe.h"
#include "engine/scene/World.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"
#include "shell/events/EventManager.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

DESCRIBE_MEMBERS(LevelNavigation)

static std::optional<Vec3> FindNearestPath(Vec3 point) {
    const NearestNode nearest = AStarPathfindingUtils::GetNearest(point);
    return nearest.node ? std::optional(nearest.clampedPosition) : std::nullopt;
}

void LevelNavigation::OnEnabled() {
    Super::OnEnabled();
    GameUtils::GetNearestPath() = &FindNearestPath;
    EventManager::AddListener(this, &LevelNavigation::OnPopulateZones);
}

void LevelNavigation::OnDisabled() {
    Super::OnDisabled();
    EventManager::RemoveListener(this, &LevelNavigation::OnPopulateZones);
}

NavGeometry LevelNavigation::CollectGeometry() const {
    if (!GetGraph()->generateFromInputMesh) return Super::CollectGeometry();
    NavGeometry geometry;
    for (const auto* area : World::Get().GetAll<AStarPathfindingWalkableArea>()) {
        const SceneObject& object = area->GetSceneObject();
        const auto* renderer = object.Get<MeshRenderer>();
        // An area without a mesh is passed over before the check for a single mesh, so the one
        // that gets used is the first that has a mesh.
        if (!renderer || !renderer->mesh) continue;
        geometry.Add(*renderer->mesh, object.GetMatrix(), true);
        if (GetGraph()->isSingleInputMesh) break;
    }
    return geometry;
}

void LevelNavigation::OnStartupScan() {
    EventManager::Raise(NavMeshScanEvent());
}

void LevelNavigation::OnMeshChanged() {
    AStarPathfindingAbilityBridge::NavMeshHasBeenUpdated();
}

void LevelNavigation::OnPopulateZones(const PopulateZonesPlayingEvent&) {
    // The build has to come first, because CollectGeometry reads its meshes from the walkable
    // areas that are destroyed next.
    if (AStarPathfindingUtils::WillNavMeshBeBuiltFromInputMeshOnLevelBegin()) BuildFromInputMeshes();
    AStarPathfindingWalkableArea::DestroyWalkableAreaObjects();
    AStarPathfindingRecastCut::DestroyRecastCutObjects();
    AStarPathfindingGenerationTimeGeo::DestroyGenerationTimeGeoObjects();
}

void LevelNavigation::BuildFromInputMeshes() {
    const auto levels = World::Get().GetAll<IZonedLevel>();
    if (levels.empty()) return;
    IZonedLevel& level = *levels.front();
    // IZonedLevel is no Component itself, so the cast goes across to the object's other base. It
    // throws std::bad_cast for a level that isn't a component.
    const SceneObject* zones = dynamic_cast<Component&>(level).GetSceneObject().FindPath("Zones");
    // On failure nothing is scanned and no event goes out.
    if (!AStarPathfindingUtils::CreateRecastNavMeshForInputMeshes(zones, level.IsOverworldNavMeshRequired())) return;
    Scan();
    EventManager::Raise(NavMeshScanEvent());
}

}  // namespace game
