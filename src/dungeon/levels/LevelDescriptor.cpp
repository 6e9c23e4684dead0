#include "dungeon/levels/LevelDescriptor.h"

#include "characters/navigation/authoring/GlobalNavHelper.h"
#include "core/runtime/Debug.h"
#include "dungeon/levels/Lightmaps.h"
#include "engine/base/Describe.h"
#include "engine/stage/Rendering.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"
#include "shell/settings/GameVars.h"
#include "shell/util/GeometryUtils.h"

#include <cmath>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LightMapTextures, lightmapLight)
DESCRIBE_MEMBERS(LevelDescriptor, levelLightMaps)

void LevelDescriptor::OnStarted() {
    _zonesTransform = GetSceneObject().FindPath("Zones");
    if (!_zonesTransform)
        Debug::LogWarning("Could not find zones under level descriptor. Tracking may not work correctly.");
    PopulateZones();
}

void LevelDescriptor::PopulateZones() {
    Debug::Log("LevelDescriptor: Populate Zones");
    EventManager::Raise(PopulateZonesPlayingEvent());
    SetupLightmaps();
}

static float SnapToGrid(float coordinate) {
    return std::floor(coordinate / EditorVars::GridSize) * EditorVars::GridSize;
}

ZoneDescriptor* LevelDescriptor::GetZoneForPosition(const Vec3& position) const {
    if (!_zonesTransform) return nullptr;
    const Vec3 corner(SnapToGrid(position.x), 0, SnapToGrid(position.z));
    for (const SceneObject* zone : _zonesTransform->GetChildren()) {
        if (GameUtils::GetDistSq(zone->GetPosition(), corner) < 1 && !zone->Get<GlobalNavHelper>())
            return zone->Get<ZoneDescriptor>();
    }
    return nullptr;
}

std::optional<IZoneMap::Zone> LevelDescriptor::FindZone(const Vec3& position) const {
    const ZoneDescriptor* zone = GetZoneForPosition(position);
    if (!zone) return std::nullopt;
    return Zone{&zone->GetSceneObject(), zone->environmentType};
}

void LevelDescriptor::SetupLightmaps() const {
    if (levelLightMaps.empty()) return;
    Rendering& rendering = GetRendering();
    rendering.lightmaps.clear();
    for (const LightMapTextures& baked : levelLightMaps) rendering.lightmaps.push_back({.colour = baked.lightmapLight});
    rendering.lightmapsMode = LightmapsMode::NonDirectional;
}

void LevelDescriptor::RestoreLightmapData() const {
    for (const auto* data : GetSceneObject().GetAllBelow<LightMapDataComponent>()) data->RestoreLightMapData();
}

}  // namespace game
