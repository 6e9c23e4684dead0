/*
 * Connects a level's scene with the contents from the server and with its baked light. On start
 * the component raises the event for its zones and installs the lightmaps. GameStateDungeon finds
 * a zone by position and passes it with its socket data to PopulateSpawners, which sets up
 * interactions, spawners and treasure. The server refers to these components by index, so its data
 * must match the zones of the scene.
 */
#include "dungeon/levels/LevelDescriptor.h"

#include "characters/navigation/authoring/GlobalNavHelper.h"
#include "core/runtime/Debug.h"
#include "dungeon/levels/Lightmaps.h"
#include "dungeon/objects/TreasureDropComponent.h"
#include "dungeon/quests/InteractionSet.h"
#include "dungeon/spawning/ServerSpawning.h"
#include "dungeon/spawning/SpawnerComponent.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Rendering.h"
#include "service/login/LoginManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"
#include "shell/settings/GameVars.h"
#include "shell/util/geometry/GeometryUtils.h"

#include <cmath>
#include <stdexcept>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LightMapTextures, lightmapLight)
DESCRIBE_MEMBERS(LevelDescriptor, levelLightMaps)

void LevelDescriptor::OnStarted() {
    // Only a warning, but without this child GetZoneForPosition finds no zone for any position.
    if (!GetSceneObject().FindPath("Zones"))
        Debug::LogWarning("Could not find zones under level descriptor. Tracking may not work correctly.");
    PopulateZones();
}

void LevelDescriptor::PopulateZones() {
    Debug::Log("LevelDescriptor: Populate Zones");
    EventManager::Raise(PopulateZonesPlayingEvent());
    SetupLightmaps();
}

static float SnapToGrid(float coordinate) {
    // Rounds down, also below zero. With a grid size of 10, 27 becomes 20 and -3 becomes -10,
    // whereas a cast to an integer would put -3 into the cell at 0.
    return std::floor(coordinate / EditorVars::GridSize) * EditorVars::GridSize;
}

ZoneDescriptor* LevelDescriptor::GetZoneForPosition(const Vec3& position) const {
    const SceneObject* zones = GetSceneObject().FindPath("Zones");
    if (!zones) return nullptr;
    const Vec3 corner(SnapToGrid(position.x), 0, SnapToGrid(position.z));
    for (const SceneObject* zone : zones->GetChildren()) {
        // A zone matches if it lies less than one unit from the corner of the cell, which allows
        // for small offsets. Objects with a GlobalNavHelper are passed over. The first match ends
        // the search, even if it has no ZoneDescriptor and the result is null.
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

/// Returns an object to which the server refers, and which the level must have.
template <class T>
static T& Require(ZoneDescriptor& zone, int32_t index) {
    // Throws rather than returning null, so Populate can use the reference unchecked.
    // PopulateSpawners catches the exception.
    if (T* found = zone.FindIndexedComponent<T>(index)) return *found;
    throw std::runtime_error(
        Format("The zone {0} has no {1} with the index {2}", zone.GetName(), T::StaticClass().name, index));
}

static void Populate(ZoneDescriptor& zone, const Lumox::SocketData& socketData) {
    if (auto* interactions = zone.GetSceneObject().GetBelow<InteractionSetGroupComponent>()) {
        const int32_t chosen = socketData.InteractionSetIndex;
        // The server sends no index for a zone that stays empty.
        interactions->SetInteractionSet(chosen < 0 ? nullptr : &Require<InteractionSetComponent>(zone, chosen));
    }
    for (const auto& entry : socketData.Spawners)
        Require<SpawnerComponent>(zone, entry.SpawnerIndex).SetSpawningLogic(std::make_unique<ServerSpawning>(entry));
    // Drops are listed per player, and each client takes only those of its own user.
    const std::string player = Lumox::LoginManager::Instance().LocalUserId().ToString();
    for (const auto& entry : socketData.Lootables)
        Require<TreasureDropComponent>(zone, entry.LootableIndex).PredeterminedDrops = entry.GetDropsForPlayer(player);
}

void LevelDescriptor::PopulateSpawners(ZoneDescriptor& zone, const Lumox::SocketData& socketData) {
    // Caught per zone: entries before the bad one keep their setup, the rest of this zone is
    // skipped, and the caller goes on with the next zone.
    try {
        Populate(zone, socketData);
    } catch (const std::exception& error) {
        Debug::LogError("Exception in Populating Spawners: {0}", error.what());
        Debug::LogError("Server data may be out of sync. Please push ZoneCatalog to Dev server.");
    }
}

void LevelDescriptor::SetupLightmaps() const {
    // A level without baked textures leaves the current lightmaps untouched.
    if (levelLightMaps.empty()) return;
    Rendering& rendering = GetRendering();
    // The list is replaced, not extended, and keeps the order of levelLightMaps.
    rendering.lightmaps.clear();
    for (const LightMapTextures& baked : levelLightMaps) rendering.lightmaps.push_back({.colour = baked.lightmapLight});
    rendering.lightmapsMode = LightmapsMode::NonDirectional;
}

void LevelDescriptor::RestoreLightmapData() const {
    for (const auto* data : GetSceneObject().GetAllBelow<LightMapDataComponent>()) data->RestoreLightMapData();
}

}  // namespace game
