/*
 * Tests whether a point lies on the navigation mesh and, if it doesn't, replaces it with a nudged
 * position from the nearest node. There are three tests, which all begin at the nearest triangle:
 * no obstacle edge between its centre and the point, a free linecast through the graph, or
 * containment in that triangle alone. Without a node the tests fail, and the Calculate functions
 * return the point unchanged.
 */
#include "characters/navigation/AStarPathfindingUtils.h"
#include "engine/base/system/Log.h"
#include "engine/navigation/GroundPlane.h"
#include "engine/navigation/NavigationRoot.h"
#include "engine/navigation/Simulator.h"

#include <algorithm>

namespace game::AStarPathfindingUtils {

// Borrows the root's shared list until the destructor gives it back, so a root must be active at
// both ends of this object's life.
ScratchObstacles::ScratchObstacles() : list(NavigationRoot::Active()->StartUsingObstaclesScratchList()) {}

ScratchObstacles::~ScratchObstacles() {
    NavigationRoot::Active()->StopUsingObstaclesScratchList();
}

Simulator* GetSimulator() {
    if (!NavigationRoot::Active()) {
        LogError("No navigation root component found in the scene");
        return nullptr;
    }
    Simulator* simulator = Simulator::Find();
    if (!simulator) LogError("No Simulator component found in the scene. Please add one.");
    return simulator;
}

NearestNode GetNearest(const Vec3& point) {
    const NavigationRoot* root = NavigationRoot::Active();
    return root ? root->GetNearest(point) : NearestNode();
}

const NavTriangle* GetNearestNodeOnNavMesh(const Vec3& point) {
    return GetNearest(point).node;
}

// A result from the caller counts only while a root is active. IsPointOnRecastGraph relies on this
// when it uses the root without a check of its own.
static NearestNode TakeOrFind(const NearestInfo& nearestInfo, const Vec3& point) {
    return nearestInfo && NavigationRoot::Active() ? *nearestInfo : GetNearest(point);
}

bool IsPointOnNavMesh(const Vec3& point, const Simulator* sim, const NearestInfo& nearestInfo,
                      const ObstacleList* obstaclesToTest) {
    const NavTriangle* node = TakeOrFind(nearestInfo, point).node;
    if (!node) return false;
    const auto isInTheWay = [&](const ObstacleEdge* edge) {
        return GroundPlane::FindCrossing(node->centre, point, edge->start, edge->end).has_value();
    };
    if (obstaclesToTest) return std::ranges::none_of(*obstaclesToTest, isInTheWay);

    const ScratchObstacles obstacles;
    // The search circle lies around the middle of the line from the centre to the point, and its
    // squared radius is that of half the line plus a margin. For a line from x = 0 to x = 4, the
    // middle is 2 and the squared radius 4.1. Without a simulator the list stays empty, and
    // nothing is in the way.
    const Vec3 middle = (node->centre + point) / 2.f;
    const Vec3 half = middle - node->centre;
    if (sim) sim->GetStaticAndDynamicObstacles(obstacles.list, middle, glm::dot(half, half) + 0.1f);
    return std::ranges::none_of(obstacles.list, isInTheWay);
}

Vec3 CalculatePointOnNavMesh(const Vec3& point, const Simulator* sim, float NudgeIntoNavMesh,
                             const NearestInfo& nearestInfo, const ObstacleList* obstaclesToTest) {
    const NearestNode nearest = TakeOrFind(nearestInfo, point);
    // Passing the node on saves the test a second search, and makes the test and the nudge use the
    // same triangle.
    if (!nearest.node || IsPointOnNavMesh(point, sim, nearest, obstaclesToTest)) return point;
    return nearest.Nudged(NudgeIntoNavMesh);
}

bool IsPointOnRecastGraph(const Vec3& point, const NearestInfo& nearestInfo) {
    const NavTriangle* node = TakeOrFind(nearestInfo, point).node;
    return node && !NavigationRoot::Active()->GetGraph()->Linecast(node->centre, point, *node);
}

Vec3 CalculatePointOnRecastGraph(const Vec3& point, float NudgeIntoNavMesh, const NearestInfo& nearestInfo) {
    const NearestNode nearest = TakeOrFind(nearestInfo, point);
    if (!nearest.node || IsPointOnRecastGraph(point, nearest)) return point;
    return nearest.Nudged(NudgeIntoNavMesh);
}

bool IsPointOnNavMeshOptimized(const Vec3& point, const NearestInfo& nearestInfo) {
    const NavTriangle* node = TakeOrFind(nearestInfo, point).node;
    return node && node->Contains(point);
}

Vec3 CalculatePointOnNavMeshOptimized(const Vec3& point, float NudgeIntoNavMesh, const NearestInfo& nearestInfo) {
    const NearestNode nearest = TakeOrFind(nearestInfo, point);
    if (!nearest.node || nearest.node->Contains(point)) return point;
    return nearest.Nudged(NudgeIntoNavMesh);
}

}  // namespace game::AStarPathfindingUtils
