/*
 * Finds the triangles of the navigation mesh near a point and scatters random points among them. A
 * search starts at the triangle nearest to the origin and spreads through the connections as long
 * as the triangles touch the sphere; random points are then drawn from the triangles it found.
 * Distances count in three dimensions, so the height of the origin above the mesh uses up part of
 * the radius.
 */
#include "characters/navigation/AStarPathfindingUtils.h"
#include "engine/base/maths/Random.h"

#include <algorithm>
#include <deque>
#include <unordered_set>

namespace game::AStarPathfindingUtils {

bool IsPointInCircle(const Vec3& point, const Vec3& origin, float radius) {
    return glm::dot(point - origin, point - origin) <= radius * radius;
}

Vec3 ClosestPointOnSegment(const Vec3& p, const Vec3& segStart, const Vec3& segEnd) {
    const Vec3 along = segEnd - segStart;
    const float lengthSq = glm::dot(along, along);
    // A segment whose ends coincide has no direction to project on, so its start is the answer and
    // nothing is divided by zero.
    return lengthSq > 0 ? Lerp(segStart, segEnd, glm::dot(p - segStart, along) / lengthSq) : segStart;
}

bool SphereXZTriangleIntersect(const Vec3& origin, float radius, const Vec3& a, const Vec3& b, const Vec3& c) {
    const Vec3 normal = Normalize(glm::cross(b - a, c - a));
    // A triangle whose normal comes out as zero is tested by its edges alone.
    bool isOverTriangle = normal != Vec3(0);
    for (const auto& [start, end] : {std::pair(a, b), std::pair(b, c), std::pair(c, a)}) {
        if (IsPointInCircle(ClosestPointOnSegment(origin, start, end), origin, radius)) return true;
        // The normal follows the same order of corners, so the inner side gives a positive sign
        // for either winding.
        isOverTriangle &= glm::dot(glm::cross(end - start, origin - start), normal) >= 0;
    }
    // Characters stand a little above the mesh, so the origin needn't lie in the triangle's plane.
    return isOverTriangle && std::abs(glm::dot(origin - a, normal)) <= radius;
}

std::vector<const NavTriangle*> GetAllNodesInRadius(const Vec3& origin, float radius) {
    const NavTriangle* start = GetNearestNodeOnNavMesh(origin);
    if (!start) return {};

    std::vector<const NavTriangle*> found;
    std::unordered_set<const NavTriangle*> examined;
    for (std::deque queue{start}; !queue.empty(); queue.pop_front()) {
        const NavTriangle* triangle = queue.front();
        const bool isFirstVisit = examined.insert(triangle).second;
        const auto& [a, b, c] = triangle->vertices;
        // If the first triangle misses the sphere, the search ends with an empty result, since no
        // neighbours were queued.
        if (!SphereXZTriangleIntersect(origin, radius, a, b, c)) continue;
        found.push_back(triangle);
        // Spreading from every visit would multiply the queue at each ring of triangles.
        if (!isFirstVisit) continue;
        for (const auto& connection : triangle->connections) {
            if (!examined.contains(connection.neighbour)) queue.push_back(connection.neighbour);
        }
    }
    return found;
}

Vec3 RandomPointInTrangle(const Vec3& v0, const Vec3& v1, const Vec3& v2) {
    const float u = GetRandom().Range(0.f, 1.f);
    const float w = GetRandom().Range(0.f, 1.f);
    // The weights of v1 and v2 add up to at most 1, which keeps the point inside the triangle: u =
    // 0.25 and w = 0.5 give 0.25 and 0.375, and leave 0.375 for v0.
    return v0 + u * (v1 - v0) + (1 - u) * w * (v2 - v0);
}

std::vector<Vec3> GetRandomPointsOnNavmesh(const Vec3& origin, int count, float maxRadius, float minRadius) {
    std::vector<const NavTriangle*> candidates = GetAllNodesInRadius(origin, maxRadius);
    if (minRadius > 0) {
        std::vector<const NavTriangle*> outer = candidates;
        for (const NavTriangle* inner : GetAllNodesInRadius(origin, minRadius)) {
            if (const auto found = std::ranges::find(outer, inner); found != outer.end()) outer.erase(found);
        }
        // On open ground a few large triangles span the whole ring and its middle.
        if (!outer.empty()) candidates = std::move(outer);
    }
    if (candidates.empty()) return {};

    std::vector<Vec3> points;
    for (int i = 0; i < count; ++i) {
        const auto& [a, b, c] = candidates[GetRandom().Range(0, int(candidates.size()))]->vertices;
        const Vec3 point = RandomPointInTrangle(a, b, c);
        const float distance = glm::distance(origin, point);
        const bool isInRing = distance > minRadius && distance <= maxRadius;
        // A triangle may reach out of the ring. A point drawn outside keeps its direction but
        // moves to the middle radius, which is 2 for a ring from 1 to 3.
        points.push_back(isInRing ? point : origin + Normalize(point - origin) * ((maxRadius + minRadius) / 2));
    }
    return points;
}

}  // namespace game::AStarPathfindingUtils
