/*
 * Answers whether a bridge joins two areas of the navigation mesh, using one registry shared by
 * the bridges. A bridge enters it at the start of the level and leaves it when destroyed. Mesh
 * changes and destruction only set a flag, and the next IsLinked rebuilds the links, however many
 * changes came before.
 */
#include "characters/navigation/AStarPathfindingAbilityBridge.h"

#include "characters/navigation/AStarPathfindingUtils.h"
#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "shell/events/EventManager.h"

#include <set>

namespace game {

DESCRIBE_MEMBERS(AStarPathfindingAbilityBridge)

namespace {

struct BridgeRegistry {
    std::vector<Ref<AStarPathfindingAbilityBridge>> allAbilityBridges;
    /// Pairs of area numbers, the smaller one first.
    std::set<std::pair<uint32_t, uint32_t>> bridgeLinks;
    bool recalculationRequired = false;
};

}  // namespace

static Global<BridgeRegistry> registry;

bool AStarPathfindingAbilityBridge::IsLinked(uint32_t startRegion, uint32_t destRegion) {
    RecalculateAll();
    // Sorted as on insertion, so direction doesn't matter: areas 7 and 3 look up (3, 7).
    return registry->bridgeLinks.contains(std::minmax(startRegion, destRegion));
}

void AStarPathfindingAbilityBridge::NavMeshHasBeenUpdated() {
    registry->recalculationRequired = true;
}

void AStarPathfindingAbilityBridge::RecalculateAll() {
    if (!std::exchange(registry->recalculationRequired, false)) return;
    registry->bridgeLinks.clear();
    for (const auto& bridge : registry->allAbilityBridges) bridge->Recalculate();
}

void AStarPathfindingAbilityBridge::Recalculate() const {
    const auto* collider = GetSceneObject().Get<BoxCollider>();
    const NavTriangle* start = AStarPathfindingUtils::GetNearestNodeOnNavMesh(CalculateStartLocation(collider));
    const NavTriangle* dest = AStarPathfindingUtils::GetNearestNodeOnNavMesh(CalculateDestLocation(collider));
    // No link arises if an end finds no triangle or both ends lie in the same area.
    if (start && dest && start->area != dest->area) registry->bridgeLinks.insert(std::minmax(start->area, dest->area));
}

Vec3 AStarPathfindingAbilityBridge::CalculateEnd(const BoxCollider* collider, float side) const {
    const SceneObject& object = GetSceneObject();
    const Vec3 middle = object.GetPosition() + (collider ? collider->centre : Vec3(0));
    const float depth = (collider ? collider->size.z : 1) * object.GetLocalScale().z;
    // With a depth of 4, the ends lie 2 in front of and 2 behind the middle.
    return middle + object.GetForward() * (side * depth * 0.5f);
}

void AStarPathfindingAbilityBridge::OnLevelStart(const LevelStartEvent&) {
    registry->allAbilityBridges.push_back(this);
    Recalculate();
}

void AStarPathfindingAbilityBridge::OnEnabled() {
    EventManager::AddListener(this, &AStarPathfindingAbilityBridge::OnLevelStart);
}

void AStarPathfindingAbilityBridge::OnDisabled() {
    // Only stops listening: a bridge already registered keeps its link while disabled.
    EventManager::RemoveListener(this, &AStarPathfindingAbilityBridge::OnLevelStart);
}

void AStarPathfindingAbilityBridge::OnDestroyed() {
    // Only its own links go: enemies would otherwise stop at every other gap, too.
    std::erase(registry->allAbilityBridges, this);
    // The link can't simply be erased, as another bridge may join the same two areas and the set
    // holds the pair once.
    registry->recalculationRequired = true;
}

}  // namespace game
