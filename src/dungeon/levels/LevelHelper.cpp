/*
 * Builds the navigation mesh from a chosen part of the level's geometry, and works out the bounds
 * of the zones. ScanNavMesh has PrepareForScan switch objects on and off, runs the scan, and then
 * reverses the switches by means of the two lists it got back. Nothing is switched if there is no
 * active navigation root.
 */
#include "dungeon/levels/LevelHelper.h"

#include "characters/navigation/PermeableObstacle.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Describe.h"
#include "engine/navigation/NavigationRoot.h"
#include "engine/scene/World.h"
#include "engine/stage/cameras/Camera.h"
#include "shell/util/objects/GameUtils.h"

#include <algorithm>
#include <limits>

namespace game {

DESCRIBE_MEMBERS(GridHelper, gridBorderColor, gridColor, activeGridThickness, activeGridColor, showExits, exitColor)
DESCRIBE_MEMBERS(LevelHelper, navBoundsOffset, isOverworldNavMeshRequired, zonesExcludedFromNavMesh)
DESCRIBE_MEMBERS(ZoneHelper, showGrid, useGridSnapping, snapUnitsX, snapUnitsY, snapUnitsZ, rotateUnits,
                 rotateAroundCenter, allowRegenerationOfNavMesh)
DESCRIBE_MEMBERS(SnapHelper, useGridSnapping, useRotationSnapping, snapUnitsX, snapUnitsY, snapUnitsZ,
                 snapYRotationDegrees, clampZoneArea)

void LevelHelper::OnCreated() {
    // The player's character has the audio listener.
    if (const Camera* camera = GameUtils::GetMainCamera()) Destroy(camera->GetSceneObject().Get<AudioListener>());
}

ZoneDescriptor::Bounds LevelHelper::CalculateAllZonesMinMax() const {
    constexpr float kLargest = std::numeric_limits<float>::max();
    // The bounds start inside out, so that the first zone replaces both corners: the minimum of
    // the largest float and 64 is 64, and the maximum of its negative and 128 is 128.
    ZoneDescriptor::Bounds all{Vec3(kLargest), Vec3(-kLargest)};
    const SceneObject* zones = GetZonesRoot();
    if (!zones) return all;
    for (const SceneObject* zone : zones->GetChildren()) {
        const auto bounds = ZoneDescriptor::CalculateZoneMinAndMax(*zone);
        all = {glm::min(all.min, bounds.min), glm::max(all.max, bounds.max)};
    }
    return all;
}

bool LevelHelper::IsZoneExcludedFromNavMesh(const SceneObject& zone) const {
    return std::ranges::find(zonesExcludedFromNavMesh, zone.GetName()) != zonesExcludedFromNavMesh.end();
}

/// The active zones.
static std::vector<SceneObject*> GetActiveZones(const SceneObject* zonesRoot) {
    std::vector<SceneObject*> zones;
    if (!zonesRoot) return zones;
    for (SceneObject* zone : zonesRoot->GetChildren()) {
        // Inactive zones must stay out of the list of hidden objects, since everything in that
        // list is activated after the scan.
        if (zone->IsActive()) zones.push_back(zone);
    }
    return zones;
}

static void SetActive(const std::vector<Ref<SceneObject>>& objects, bool active) {
    for (const auto& object : objects) {
        if (object) object->SetActive(active);
    }
}

LevelHelper::ScanChanges LevelHelper::PrepareForScan() const {
    ScanChanges changes;
    for (const auto* obstacle : World::Get().GetAll<PermeableObstacle>()) {
        if (obstacle->renderOnlyDuringNavGeneration) changes.shown.push_back(obstacle->renderOnlyDuringNavGeneration);
    }
    for (SceneObject* zone : GetActiveZones(GetZonesRoot())) {
        // An excluded zone is hidden as a whole, so its decoration needs no entry of its own. From
        // the other zones only the child "SetDressing" is hidden, if they have one.
        if (IsZoneExcludedFromNavMesh(*zone)) changes.hidden.push_back(zone);
        else if (SceneObject* setDressing = zone->FindPath("SetDressing")) changes.hidden.push_back(setDressing);
    }
    SetActive(changes.shown, true);
    SetActive(changes.hidden, false);
    return changes;
}

void LevelHelper::ScanNavMesh(bool activateAndDeactivateGeometry) {
    NavigationRoot* root = NavigationRoot::Active();
    if (!root) return;
    // With false both lists stay empty, so the scan takes the objects as they stand and the two
    // calls after it do nothing.
    const ScanChanges changes = activateAndDeactivateGeometry ? PrepareForScan() : ScanChanges();
    root->Scan();
    SetActive(changes.hidden, true);
    SetActive(changes.shown, false);
}

}  // namespace game
