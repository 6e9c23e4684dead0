#pragma once

#include "core/Names.h"
#include "engine/navigation/Avoidance.h"
#include "engine/navigation/NavTriangle.h"

#include <optional>
#include <span>

namespace engine {
class SceneObject;
class Simulator;
struct RecastSettings;
}  // namespace engine

/// Queries for where characters can stand and walk. There are three families with the same functions:
/// - the plain ones test against the simulator's edges, so they also see obstacles that aren't cut out of the mesh;
/// - those "on the recast graph" use the graph's line cast;
/// - the "optimized" ones walk from triangle to triangle.
///
/// Without a navigation mesh, no point is on it or visible, and points aren't moved. Without a simulator there are no
/// edges. `nearestInfo` saves the look-up of the point's nearest node.
namespace game::AStarPathfindingUtils {

inline constexpr float NavMeshCharacterRadius = 0.3f;

using NearestInfo = std::optional<NearestNode>;

/// Logs an error if the scene has none.
Simulator* GetSimulator();
NearestNode GetNearest(const Vec3& point);
const NavTriangle* GetNearestNodeOnNavMesh(const Vec3& point);

// Points. A point off the mesh is moved to the nearest one on it, and by the nudge towards its triangle's centre.

bool IsPointOnNavMesh(const Vec3& point, const Simulator* sim, const NearestInfo& nearestInfo = {},
                      const ObstacleList* obstaclesToTest = nullptr);
Vec3 CalculatePointOnNavMesh(const Vec3& point, const Simulator* sim, float NudgeIntoNavMesh = 0,
                             const NearestInfo& nearestInfo = {}, const ObstacleList* obstaclesToTest = nullptr);
bool IsPointOnRecastGraph(const Vec3& point, const NearestInfo& nearestInfo = {});
Vec3 CalculatePointOnRecastGraph(const Vec3& point, float NudgeIntoNavMesh = 0, const NearestInfo& nearestInfo = {});
bool IsPointOnNavMeshOptimized(const Vec3& point, const NearestInfo& nearestInfo = {});
Vec3 CalculatePointOnNavMeshOptimized(const Vec3& point, float NudgeIntoNavMesh = 0,
                                      const NearestInfo& nearestInfo = {});

// Lines. The exit point is where a straight walk leaves the mesh, or `to`. With clampFromInNavMesh the walk starts from
// the nearest point on the mesh, which is written to `from` where that is a reference.

Vec3 CalculateExitPoint(Vec3& from, const Vec3& to, const Simulator* sim, bool clampFromInNavMesh = false);
bool IsVisible(const Vec3& from, const Vec3& to, const Simulator* sim, bool clampFromInNavMesh = false);
Vec3 CalculateExitPointOfRecastGraph(Vec3& from, const Vec3& to, bool clampFromInNavMesh = false);
bool IsVisibleOnRecastGraph(Vec3 from, const Vec3& to, bool clampFromInNavMesh = false,
                            const NearestInfo& nearestInfo = {});
Vec3 CalculateExitPointOfNavMeshOptimized(Vec3& from, const Vec3& to, bool clampFromInNavMesh,
                                          const NearestInfo& nearestInfo);
bool IsVisibleOnNavMeshOptimized(Vec3 from, const Vec3& to);
/// `endPoint` is the exit point at the height of the mesh; `outList` gets the triangles along the way.
bool IsVisibleOnNavMeshOptimized(Vec3& from, const Vec3& to, bool clampFromInNavMesh, const NearestInfo& nearestInfo,
                                 Vec3& endPoint, std::vector<const NavTriangle*>* outList);

/// One of several lines for which the edges are collected together.
struct NavMeshQueryInput {
    Vec3 from{0};
    Vec3 to{0};
    bool clampFromInNavMesh = false;
    /// Filled by CalculateNavMeshQueryObstacles.
    Vec3 fromNodePos{0};
    NearestNode fromInfo;
    bool isInputValid = false;

    void Reset(const Vec3& newFrom, const Vec3& newTo) { *this = {newFrom, newTo, false, fromNodePos}; }
};

/// Borrows the root's scratch list of edges for a scope. Meanwhile, queries that collect edges themselves throw.
class ScratchObstacles {
public:
    /// Needs a navigation root.
    ScratchObstacles();
    ScratchObstacles(const ScratchObstacles&) = delete;
    ~ScratchObstacles();

    ObstacleList& list;
};

/// Prepares the inputs and appends the edges that any of them may cross. False without a navigation root.
bool CalculateNavMeshQueryObstacles(std::span<NavMeshQueryInput> theInput, ObstacleList& obstacles,
                                    const Simulator* sim, bool areFromPointsEqual);
bool IsVisible(NavMeshQueryInput& input, const ObstacleList& obstacles, const Simulator* sim);
/// The same preparation for a single line. False if `from` is far from any mesh.
bool CalculateNavMeshQueryParams(Vec3& from, const Vec3& to, Vec3& fromNodePos, ObstacleList& obstacles,
                                 bool clampFromInNavMesh, const Simulator* sim);

/// One step from triangle to triangle. False if the line ends in the current one. Otherwise `nextTriangle` is set to
/// the next triangle, or unchanged if the mesh ends there.
bool DoesLineExitTriangle(const Vec3& from, const Vec3& to, const NavTriangle& currentTriangle,
                          std::span<const NavTriangle* const> previousTriangles, const NavTriangle*& nextTriangle,
                          Vec3& exitPoint);
/// The point of the triangle's plane at this x and z. False if a ray from just below the triangle doesn't meet it.
bool VirticalRayPlaneIntersection(const Vec2& rayFrom, const NavTriangle& node, Vec3& intersectionPoint);
/// The number of the common edge in each of the two triangles, or -1.
bool SharedEdge(const NavTriangle& triangle, const NavTriangle& other, int& sharedEdge, int& otherSharedEdge);

// Areas

/// Points in a ring around the origin, or none if no triangle reaches into it. A random point outside the ring is moved
/// to its middle radius, where it may be off the mesh.
std::vector<Vec3> GetRandomPointsOnNavmesh(const Vec3& origin, int count, float maxRadius, float minRadius = 0);
/// The connected triangles that reach into the sphere. May contain duplicates, since the flood fill can reach a
/// triangle on several ways.
std::vector<const NavTriangle*> GetAllNodesInRadius(const Vec3& origin, float radius);
bool SphereXZTriangleIntersect(const Vec3& origin, float radius, const Vec3& a, const Vec3& b, const Vec3& c);
bool IsPointInCircle(const Vec3& point, const Vec3& origin, float radius);
Vec3 ClosestPointOnSegment(const Vec3& p, const Vec3& segStart, const Vec3& segEnd);
/// A random point in the triangle; not uniform, but denser towards v1.
Vec3 RandomPointInTrangle(const Vec3& v0, const Vec3& v1, const Vec3& v2);

// Setting up the mesh of a level that is made of zones

/// True if the root has neither a graph nor stored ground.
bool WillNavMeshBeBuiltFromInputMeshOnLevelBegin();
bool HasNavMeshBeenCorrectlyAutoGenerated();
bool CreateRecastNavMeshForInputMeshes(const SceneObject* zonesRootTransform, bool singleInput);
/// Replaces the root's graph by a new one that is fitted to a single zone, or without one to all zones.
bool CreateAPPNavMesh(bool multiTile, const SceneObject* singleZone, const SceneObject* zonesRootTransform,
                      bool doActivateAndDeactivateGeoForGeneration, float navBoundsOffset, bool doScan);
void SetAPPToUseInputMesh(bool singleInput);
void SetNavMeshDefaults(RecastSettings& recastGraph, const Vec3& center, const Vec3& boundingBox,
                        bool isMultiTileRequired);

}  // namespace game::AStarPathfindingUtils
