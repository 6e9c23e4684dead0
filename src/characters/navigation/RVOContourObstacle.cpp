/*
 * Turns the rectangle of a NavmeshCut into a closed loop of edges that the avoidance simulator
 * treats as walls. Edges made after a scan go into the static list, and those made after a move
 * into the dynamic one. The lists hold what was added to the simulator, so that the same edges can
 * be switched or removed later. New edges start with the last state given to SetObstaclesActive.
 */
#include "characters/navigation/RVOContourObstacle.h"

#include "characters/navigation/NavmeshCut.h"
#include "engine/base/Describe.h"
#include "engine/navigation/GroundPlane.h"
#include "engine/navigation/Simulator.h"
#include "engine/stage/contacts/Cast.h"

#include <algorithm>
#include <stdexcept>

namespace game {

DESCRIBE_MEMBERS(RVOContourObstacle)

void RVOContourObstacle::OnLatePostScan(Simulator* simulator) {
    RemoveDynamicObstacles(simulator);
    RemoveStaticObstaclesAndCreateNew(simulator);
}

void RVOContourObstacle::RemoveDynamicObstacles(Simulator* simulator) {
    // The list is emptied even without a simulator, so no edge of an earlier simulator is kept.
    const std::vector<Obstacle> removed = std::exchange(dynamicObstacles, {});
    if (!simulator) return;
    for (const Obstacle& edge : removed) simulator->RemoveDynamicObstacle(edge);
}

void RVOContourObstacle::RemoveStaticObstacles(Simulator* simulator) {
    // The simulator needs the list to know which edges to drop, so it is cleared only afterwards.
    if (simulator && !staticObstacles.empty()) simulator->RemoveObstacles(staticObstacles);
    staticObstacles.clear();
}

void RVOContourObstacle::RemoveStaticObstaclesAndCreateNew(Simulator* simulator) {
    RemoveStaticObstacles(simulator);
    if (!simulator) return;
    staticObstacles = CreateObstacles();
    for (const Obstacle& edge : staticObstacles) simulator->AddObstacle(edge);
}

void RVOContourObstacle::RemoveDynamicObstaclesAndCreateNew(Simulator* simulator) {
    RemoveDynamicObstacles(simulator);
    if (!simulator) return;
    dynamicObstacles = CreateObstacles();
    for (const Obstacle& edge : dynamicObstacles) simulator->AddDynamicObstacle(edge);
}

void RVOContourObstacle::SetObstaclesActive(Simulator* simulator, bool active) {
    // Stored before the null check, because edges that are built later take their state from it.
    isActive = active;
    if (!simulator) return;
    for (const Obstacle& edge : staticObstacles) Simulator::SetObstacleActive(edge, active);
    for (const Obstacle& edge : dynamicObstacles) Simulator::SetObstacleActive(edge, active);
}

void RVOContourObstacle::Move(Simulator* simulator) {
    // The old edges go, and the new ones are active at once if the cut is: characters would otherwise avoid the place
    // that it has left, and run into the new one.
    RemoveStaticObstacles(simulator);
    RemoveDynamicObstaclesAndCreateNew(simulator);
}

void RVOContourObstacle::CreateDynamicEdgesIfNoStaticEdgesExist(Simulator* simulator) {
    // Move leaves the static list empty, so a moved cut gets its dynamic edges rebuilt here, while
    // a cut that still has its scanned edges is left alone.
    if (staticObstacles.empty()) RemoveDynamicObstaclesAndCreateNew(simulator);
}

std::vector<Obstacle> RVOContourObstacle::CreateObstacles() const {
    const auto* cut = GetSceneObject().Get<NavmeshCut>();
    if (!cut) return {};
    const auto [p0, p1, p2, p3] = cut->CalculateRectangleContourPoints();
    const Bounds bounds = cut->GetBounds();
    // The middle of two opposite corners is the centre of the rectangle, also when it is turned:
    // (0, 0) and (4, 2) give (2, 1). The cast falls from there through the full height of the
    // bounds; if it meets no ground, their lower side is used.
    const Vec3 top((p0.x + p2.x) / 2, bounds.Max().y, (p0.z + p2.z) / 2);
    const Cast fall{
        .ray = {top, -worldUp}, .distance = bounds.Size().y, .layers = GetLayerMask({"Ground"}), .radius = 0.35f};
    const auto hit = fall.FindFirst();
    const float ground = hit ? hit->point.y : bounds.Min().y;

    std::vector<Vec3> vertices{p1, p2, p3, p0};
    for (Vec3& vertex : vertices) vertex.y = ground;
    // With the top at 3 and the ground at 1, the edges are 2 high. The clamp matters because
    // AddObstacle throws on a negative height.
    return AddObstacle(std::move(vertices), std::max(0.f, top.y - ground));
}

std::vector<Obstacle> RVOContourObstacle::AddObstacle(std::vector<Vec3> vertices, float height) const {
    if (height < 0) throw std::invalid_argument("Height must be non-negative");
    if (vertices.size() < 2) throw std::invalid_argument("An obstacle must have at least two vertices");
    WindCorrectly(vertices);

    std::vector<Obstacle> edges;
    for (size_t i = 0; i < vertices.size(); ++i) {
        // The last vertex connects back to the first. Two vertices therefore give two edges, one
        // in each direction, which block from both sides.
        const Vec3& a = vertices[i];
        const Vec3& b = vertices[(i + 1) % vertices.size()];
        // In a counter-clockwise outline the right side of each edge is the outside, which is why
        // the winding is corrected first.
        edges.push_back(Simulator::CreateObstacle(a, b, GroundPlane::RightOf(b - a), height, isActive));
    }
    return edges;
}

void RVOContourObstacle::WindCorrectly(std::span<Vec3> vertices) {
    const size_t count = vertices.size();
    if (count < 3) return;
    // The leftmost vertex is convex in any outline.
    const size_t i = std::ranges::min_element(vertices, {}, [](const Vec3& v) { return v.x; }) - vertices.begin();
    // Adding count before subtracting keeps the unsigned index from wrapping below zero: for i = 0
    // of 4 vertices, the previous one is 3. A negative turn at a convex vertex means that the
    // outline is clockwise.
    if (GroundPlane::Turn(vertices[(i + count - 1) % count], vertices[i], vertices[(i + 1) % count]) < 0)
        std::ranges::reverse(vertices);
}

void RVOContourObstacle::OnDestroyed() {
    RemoveDynamicObstacles(Simulator::Find());
    RemoveStaticObstacles(Simulator::Find());
}

}  // namespace game
