/*
 * Tells whether a straight line stays on walkable ground and where it leaves it, in three ways:
 * against the obstacle edges of the simulator, by a line cast on the graph, and by walking from
 * triangle to triangle. The first way collects the edges around the line before it tests them, so
 * one collection can serve several lines. If clamping is asked for, the start is moved onto the
 * mesh first, and functions that take it by reference hand the moved start back.
 */
#include "characters/navigation/AStarPathfindingUtils.h"
#include "engine/navigation/GroundPlane.h"
#include "engine/navigation/NavigationRoot.h"
#include "engine/navigation/Simulator.h"

#include <algorithm>

namespace game::AStarPathfindingUtils {

using GroundPlane::FindCrossing;

constexpr float kStartNudge = 0.1f;

static bool CrossesAny(const Vec3& from, const Vec3& to, const ObstacleList& edges) {
    return std::ranges::any_of(edges, [&](auto* edge) { return bool(FindCrossing(from, to, edge->start, edge->end)); });
}

bool CalculateNavMeshQueryObstacles(std::span<NavMeshQueryInput> theInput, ObstacleList& obstacles,
                                    const Simulator* sim, bool areFromPointsEqual) {
    if (!NavigationRoot::Active()) return false;
    if (theInput.empty()) return true;

    Bounds region{theInput[0].from, Vec3(0)};
    for (NavMeshQueryInput& input : theInput) {
        const bool sharesStart = areFromPointsEqual && &input != &theInput[0];
        // With equal starts the first input's lookup serves the rest, and it is ready by then
        // because that input is handled first.
        input.fromInfo = sharesStart ? theInput[0].fromInfo : GetNearest(input.from);
        input.isInputValid = input.fromInfo.node != nullptr;
        region.Encapsulate(input.from);
        region.Encapsulate(input.to);
        // An input without a node still widens the region, but it has no centre to add.
        if (!input.isInputValid) continue;
        input.fromNodePos = input.fromInfo.node->centre;
        region.Encapsulate(input.fromNodePos);
    }
    // The range reaches the corners of the box: a line from (0, 0, 0) to (6, 0, 8), with the
    // node's centre inside its box, has the extents 3, 0 and 4, which gives 9 + 16 + 0.1 = 25.1.
    // The addition keeps the range above zero when all the points coincide.
    const float rangeSq = glm::dot(region.extents, region.extents) + 0.1f;
    if (sim) sim->GetStaticAndDynamicObstacles(obstacles, region.centre, rangeSq);
    return true;
}

bool CalculateNavMeshQueryParams(Vec3& from, const Vec3& to, Vec3& fromNodePos, ObstacleList& obstacles,
                                 bool clampFromInNavMesh, const Simulator* sim) {
    NavMeshQueryInput input{from, to};
    if (!CalculateNavMeshQueryObstacles({&input, 1}, obstacles, sim, false) || !input.isInputValid) return false;
    fromNodePos = input.fromNodePos;
    if (clampFromInNavMesh) from = CalculatePointOnNavMesh(from, sim, kStartNudge, input.fromInfo, &obstacles);
    return true;
}

bool IsVisible(NavMeshQueryInput& input, const ObstacleList& obstacles, const Simulator* sim) {
    if (!input.isInputValid) return false;
    if (input.clampFromInNavMesh) {
        input.from = CalculatePointOnNavMesh(input.from, sim, kStartNudge, input.fromInfo, &obstacles);
    } else if (CrossesAny(input.fromNodePos, input.from, obstacles)) {
        // An edge between the start and the centre of its node means that the start lies off the
        // mesh, for example inside an obstacle.
        return false;
    }
    return !CrossesAny(input.from, input.to, obstacles);
}

bool IsVisible(const Vec3& from, const Vec3& to, const Simulator* sim, bool clampFromInNavMesh) {
    if (!NavigationRoot::Active()) return false;
    const ScratchObstacles obstacles;
    NavMeshQueryInput input{from, to, clampFromInNavMesh};
    // The result needs no check: with an active root and one input it is true, and IsVisible looks
    // at isInputValid.
    CalculateNavMeshQueryObstacles({&input, 1}, obstacles.list, sim, false);
    return IsVisible(input, obstacles.list, sim);
}

Vec3 CalculateExitPoint(Vec3& from, const Vec3& to, const Simulator* sim, bool clampFromInNavMesh) {
    if (!NavigationRoot::Active()) return from;
    const ScratchObstacles obstacles;
    Vec3 fromNodePos(0);
    if (!CalculateNavMeshQueryParams(from, to, fromNodePos, obstacles.list, clampFromInNavMesh, sim)) return from;
    if (!clampFromInNavMesh && CrossesAny(fromNodePos, from, obstacles.list)) return from;

    // Beginning with the goal lets a crossing only shorten the line: with the goal 20 away and
    // crossings at 10 and 4, the exit ends up 4 away.
    Vec3 exit = to;
    for (const ObstacleEdge* edge : obstacles.list) {
        const auto crossing = FindCrossing(from, to, edge->start, edge->end);
        if (crossing && glm::distance(from, *crossing) < glm::distance(from, exit)) exit = *crossing;
    }
    return exit;
}

/// The point at which the line leaves the graph; `from` if that is far from the mesh.
static std::optional<Vec3> CastOnGraph(Vec3& from, const Vec3& to, bool clampFromInNavMesh,
                                       const NearestInfo& nearestInfo) {
    const NavigationRoot* root = NavigationRoot::Active();
    if (!root) return from;
    const NearestNode nearest = nearestInfo ? *nearestInfo : root->GetNearest(from);
    if (!nearest.node) return from;
    if (clampFromInNavMesh) from = CalculatePointOnRecastGraph(from, kStartNudge, nearest);
    return root->GetGraph()->Linecast(from, to, *nearest.node);
}

Vec3 CalculateExitPointOfRecastGraph(Vec3& from, const Vec3& to, bool clampFromInNavMesh) {
    // An empty cast means that nothing stopped the line, so the goal itself is the exit.
    return CastOnGraph(from, to, clampFromInNavMesh, {}).value_or(to);
}

bool IsVisibleOnRecastGraph(Vec3 from, const Vec3& to, bool clampFromInNavMesh, const NearestInfo& nearestInfo) {
    return !CastOnGraph(from, to, clampFromInNavMesh, nearestInfo);
}

bool IsVisibleOnNavMeshOptimized(Vec3& from, const Vec3& to, bool clampFromInNavMesh, const NearestInfo& nearestInfo,
                                 Vec3& endPoint, std::vector<const NavTriangle*>* outList) {
    endPoint = from;
    NavigationRoot* root = NavigationRoot::Active();
    if (!root) return false;
    const NearestNode nearest = nearestInfo ? *nearestInfo : root->GetNearest(from);
    if (!nearest.node) return false;
    // Without clamping, a start outside its nearest triangle counts as off the mesh, and endPoint
    // stays at the start.
    if (!clampFromInNavMesh && !nearest.node->Contains(from)) return false;
    from = CalculatePointOnNavMeshOptimized(from, kStartNudge, nearest);
    endPoint = from;

    // The list belongs to the root and is borrowed until StopUsingTriangleScratchList. Its content
    // must be copied to outList before that, and a return from inside the loop would skip giving
    // it back.
    auto& walked = root->StartUsingTriangleScratchList();
    bool isVisible = false;
    for (const NavTriangle* current = nearest.node; current;) {
        const NavTriangle* next = nullptr;
        // next stays null when the line ends here or meets the border of the mesh, and that ends
        // the loop. Passing the walked triangles keeps the line from turning back into one of
        // them.
        isVisible = !DoesLineExitTriangle(from, to, *current, walked, next, endPoint);
        const Vec3 end = isVisible ? to : endPoint;
        // The last point takes its height from the triangle's plane, since the goal may lie above
        // or below it.
        if (!next) VirticalRayPlaneIntersection({end.x, end.z}, *current, endPoint);
        walked.push_back(current);
        current = next;
    }
    if (outList) outList->insert(outList->end(), walked.begin(), walked.end());
    root->StopUsingTriangleScratchList();
    return isVisible;
}

bool IsVisibleOnNavMeshOptimized(Vec3 from, const Vec3& to) {
    Vec3 endPoint;
    return IsVisibleOnNavMeshOptimized(from, to, false, {}, endPoint, nullptr);
}

Vec3 CalculateExitPointOfNavMeshOptimized(Vec3& from, const Vec3& to, bool clampFromInNavMesh,
                                          const NearestInfo& nearestInfo) {
    Vec3 endPoint(0);
    IsVisibleOnNavMeshOptimized(from, to, clampFromInNavMesh, nearestInfo, endPoint, nullptr);
    return endPoint;
}

static std::optional<Vec3> CrossEdge(const Vec3& from, const Vec3& to, const NavTriangle& triangle, int edge) {
    return FindCrossing(from, to, triangle.vertices[edge], triangle.vertices[(edge + 1) % 3]);
}

bool DoesLineExitTriangle(const Vec3& from, const Vec3& to, const NavTriangle& currentTriangle,
                          std::span<const NavTriangle* const> previousTriangles, const NavTriangle*& nextTriangle,
                          Vec3& exitPoint) {
    if (currentTriangle.Contains(to)) return false;

    for (const auto& connection : currentTriangle.connections) {
        const NavTriangle& neighbour = *connection.neighbour;
        if (std::ranges::find(previousTriangles, &neighbour) != previousTriangles.end()) continue;
        int edge = -1;
        int neighbourEdge = -1;
        if (!SharedEdge(currentTriangle, neighbour, edge, neighbourEdge)) continue;
        auto crossing = CrossEdge(from, to, currentTriangle, edge);
        // At the seam of two tiles the triangles may share only a part of their edges.
        if (crossing && neighbour.tile != currentTriangle.tile)
            crossing = CrossEdge(from, to, neighbour, neighbourEdge);
        exitPoint = crossing.value_or(from);
        if (!crossing) continue;
        nextTriangle = &neighbour;
        return true;
    }

    // No neighbour takes the line, so it may end at the border. It can cross one edge on entering
    // and another on leaving, and the farther one is the exit: crossings at 2 and 5 give 5. A
    // crossing right at the start, at distance 0, doesn't count as an exit.
    float farthest = -1;
    for (int edge = 0; edge < 3; ++edge) {
        const auto crossing = CrossEdge(from, to, currentTriangle, edge);
        if (!crossing || glm::distance(from, *crossing) <= farthest) continue;
        farthest = glm::distance(from, *crossing);
        exitPoint = *crossing;
    }
    return farthest > 0;
}

bool VirticalRayPlaneIntersection(const Vec2& rayFrom, const NavTriangle& node, Vec3& intersectionPoint) {
    const auto& [a, b, c] = node.vertices;
    const Vec3 normal = Normalize(glm::cross(b - a, c - a));
    if (Approximately(normal.y, 0)) return false;
    const Vec3 start(rayFrom.x, std::min({a.y, b.y, c.y}) - 1, rayFrom.y);
    // The ray starts 1 below the lowest corner and goes up: for a flat triangle at height 2 it
    // starts at 1, and the distance is 1. The sign of the normal cancels out. The plane has no
    // borders, so the point found may lie outside the triangle.
    const float distance = glm::dot(node.centre - start, normal) / normal.y;
    if (distance <= 0) return false;
    intersectionPoint = start + worldUp * distance;
    return true;
}

bool SharedEdge(const NavTriangle& triangle, const NavTriangle& other, int& sharedEdge, int& otherSharedEdge) {
    sharedEdge = triangle.FindEdgeTo(other);
    otherSharedEdge = other.FindEdgeTo(triangle);
    return sharedEdge >= 0 && otherSharedEdge >= 0;
}

}  // namespace game::AStarPathfindingUtils
