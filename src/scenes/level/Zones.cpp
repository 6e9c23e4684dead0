/*
 * Switches parts of a level on and off as the local player moves. The manager collects the loaders
 * below it, and each loader collects its boundaries. Once the player has moved far enough, the
 * manager asks each loader whether the position is inside, lets those that match activate their
 * zones, and then deactivates the zones that were active before but are not any more.
 */
#include "scenes/level/Zones.h"

#include "characters/control/PlayerManager.h"
#include "engine/base/Describe.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(ZoneBoundary, m_RectangleSize, m_Center, m_Height, m_LockRotation)
DESCRIBE_MEMBERS(ZoneLoader, m_Zones)
DESCRIBE_MEMBERS(ZoneLoaderManager)
DESCRIBE_MEMBERS(PrefabLinkHelper, m_LinkedPrefab, m_LinkedObjects)
DESCRIBE_MEMBERS(ZVCameraTrigger, triggerGameCameraParamName)

std::array<Vec3, 4> ZoneBoundary::GetCorners() const {
    const Vec3 level = GetSceneObject().GetForward() * Vec3(1, 0, 1);
    // An object that looks straight up or down has no direction on the ground, and normalizing a
    // zero vector would divide by zero, so the z axis is used instead.
    const Vec3 facing = m_LockRotation || level == Vec3(0) ? Vec3(0, 0, 1) : glm::normalize(level);
    const Vec3 across = Vec3(facing.z, 0, -facing.x) * (m_RectangleSize.x / 2);
    const Vec3 along = facing * (m_RectangleSize.y / 2);
    const Vec3 centre = GetSceneObject().GetPosition() + m_Center;
    return {centre - across - along, centre + across - along, centre + across + along, centre - across + along};
}

Bounds ZoneBoundary::MakeBounds() const {
    const std::array<Vec3, 4> corners = GetCorners();
    // The box grows from the first corner rather than the origin. A rectangle of 8 by 4 turned by
    // 45 degrees gives a box of about 8.5 by 8.5, larger than the rectangle itself.
    Bounds box{corners[0], Vec3(0)};
    for (const Vec3& corner : corners) box.Encapsulate(corner);
    // The corners all lie at one height, so the box gets its height here: 10 reaches 5 up and 5
    // down from the centre.
    box.extents.y = m_Height / 2;
    return box;
}

void ZoneLoader::OnStarted() {
    for (ZoneBoundary* boundary : GetSceneObject().GetAllBelow<ZoneBoundary>()) m_Bounds.push_back(boundary);
}

bool ZoneLoader::IsInBoundary(const Vec3& position) const {
    return std::ranges::any_of(m_Bounds,
                               [&](const auto& boundary) { return boundary && boundary->IsInBoundary(position); });
}

void ZoneLoader::RegisterActiveZone(std::vector<Ref<SceneObject>>& list) const {
    for (const Ref<SceneObject>& zone : m_Zones) {
        if (!zone) continue;
        list.push_back(zone);
        zone->SetActive(true);
    }
}

void ZoneLoaderManager::OnStarted() {
    for (ZoneLoader* loader : GetSceneObject().GetAllBelow<ZoneLoader>()) m_ZoneLoaders.push_back(loader);
}

void ZoneLoaderManager::OnFrame() {
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    if (!player) return;
    const Vec3 position = player->GetPosition();
    // The position is only stored when the zones are checked, so slow steps add up until they
    // exceed 1. The first frame with a player has no stored position and is checked at once.
    if (m_PrevPlayerPosition && glm::distance(position, *m_PrevPlayerPosition) <= 1) return;
    m_PrevPlayerPosition = position;

    std::vector<Ref<SceneObject>> active;
    bool isInside = false;
    for (const Ref<ZoneLoader>& loader : m_ZoneLoaders) {
        if (!loader || !loader->IsInBoundary(position)) continue;
        isInside = true;
        loader->RegisterActiveZone(active);
    }
    // Returns before the list is replaced, so the zones left on are still known and can be
    // switched off on entering another.
    if (!isInside) return;
    // Stores the new list and walks the old one. Zones in both are left alone, so they don't
    // flicker.
    for (const Ref<SceneObject>& zone : std::exchange(m_PrevActiveZones, active)) {
        if (zone && std::ranges::find(active, zone) == active.end()) zone->SetActive(false);
    }
}

void ZVCameraTrigger::OnCreated() {
    GetSceneObject().SetLayer(FindLayer("Interactive"));
}

}  // namespace game
