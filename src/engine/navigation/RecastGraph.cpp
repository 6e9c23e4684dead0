/*
 * Builds a Detour navigation mesh from tiles and mirrors its polygons as NavTriangles with
 * connections and area numbers. Searches run on Detour, whose polygon refs IndexOf translates into
 * places in the triangle list. A null query marks an empty graph: GetNearest then finds no node,
 * which the path and line searches need to begin. FindPath goes from a corridor of triangles to
 * corners, pads these outwards and drops those that aren't needed. Scan and Recut both end by
 * reading all triangles anew.
 */
#include "engine/navigation/RecastGraph.h"

#include "engine/base/system/Log.h"
#include "engine/navigation/GroundPlane.h"
#include "engine/navigation/TileBuilder.h"

#include <recastnavigation/DetourNavMeshQuery.h>
#include <utility>

namespace engine {

constexpr int kMaxSearchNodes = 16384;
constexpr int kMaxCorridor = 2048;
// A path that fills all the corners isn't reported as reaching its goal, since it may have been
// cut off there.
constexpr int kMaxCorners = 256;

// A default filter passes polygons that have at least one flag set, and gives all areas the same
// cost.
static const dtQueryFilter everyTriangle;

static Vec3 ToVec3(const float* values) {
    return {values[0], values[1], values[2]};
}

RecastGraph::RecastGraph(const RecastSettings& settings) : RecastSettings(settings) {}

// Defined here, where TileBuilder and the Detour classes are complete, as deleting them through
// unique_ptr requires.
RecastGraph::~RecastGraph() = default;

void RecastGraph::Scan(NavGeometry geometry, std::span<const NavHole> cuts) {
    // The query points into the mesh that is replaced below, so it goes first. It stays null on
    // the early returns, which leaves the graph empty.
    query.reset();
    triangles.clear();
    std::optional<Bounds> bounds = geometry.GetGroundBounds();
    if (!bounds) return;
    // Bounds hold half sizes: a forced size of 10 reaches 5 to either side of its centre. Without
    // any ground the forced bounds don't matter.
    if (forcedBoundsSize != Vec3(0)) bounds = {forcedBoundsCenter, forcedBoundsSize * 0.5f};

    mesh = std::make_unique<dtNavMesh>();
    builder = std::make_unique<TileBuilder>(*this, std::move(geometry), *bounds);
    auto newQuery = std::make_unique<dtNavMeshQuery>();
    if (!builder->Initialize(*mesh) || dtStatusFailed(newQuery->init(mesh.get(), kMaxSearchNodes)))
        return LogError("The level's size doesn't fit the navigation mesh's cell and tile size; the mesh stays empty");
    query = std::move(newQuery);
    builder->Build(*mesh, *bounds, cuts);
    ReadTriangles();
}

void RecastGraph::Recut(std::span<const Bounds> regions, std::span<const NavHole> cuts) {
    if (!query) return;
    for (const Bounds& region : regions) builder->Build(*mesh, region, cuts);
    ReadTriangles();
}

void RecastGraph::ReadTriangles() {
    triangles.clear();
    tileStarts.clear();
    for (int number = 0; number < mesh->getMaxTiles(); ++number) {
        // Empty tile slots get an entry too, so that a tile's number is its index here. If the
        // tiles hold 4, 0 and 3 polygons, the starts are 0, 4 and 4, and polygon 2 of tile 2 is
        // triangle 6.
        tileStarts.push_back(triangles.size());
        // The non-const getTile is private in dtNavMesh and would be chosen for a mesh that isn't
        // const.
        const dtMeshTile& tile = *std::as_const(*mesh).getTile(number);
        if (!tile.header) continue;
        for (int i = 0; i < tile.header->polyCount; ++i) {
            NavTriangle triangle{.tile = number, .id = mesh->getPolyRefBase(&tile) | uint32_t(i)};
            // Reads three vertices, so the tiles must consist of triangles, not of larger
            // polygons.
            for (int k = 0; k < 3; ++k) triangle.vertices[k] = ToVec3(&tile.verts[3 * tile.polys[i].verts[k]]);
            triangle.centre = (triangle.vertices[0] + triangle.vertices[1] + triangle.vertices[2]) / 3.f;
            triangles.push_back(std::move(triangle));
        }
    }
    // Connections point into the list of triangles, so it must have its final size before they are
    // made. The areas in turn spread along the connections.
    ConnectTriangles();
    NumberAreas();
}

void RecastGraph::ConnectTriangles() {
    for (NavTriangle& triangle : triangles) {
        const dtMeshTile* tile = nullptr;
        const dtPoly* polygon = nullptr;
        mesh->getTileAndPolyByRefUnsafe(triangle.id, &tile, &polygon);
        for (unsigned link = polygon->firstLink; link != DT_NULL_LINK; link = tile->links[link].next)
            triangle.connections.push_back({&triangles[IndexOf(tile->links[link].ref)], tile->links[link].edge});
    }
}

void RecastGraph::NumberAreas() {
    uint32_t area = 0;
    for (NavTriangle& seed : triangles) {
        if (seed.area != 0) continue;
        seed.area = ++area;
        // Spreads the seed's number to all that can be reached from it, with a stack of its own,
        // so that a large mesh can't exhaust the call stack. Area 0 means not yet visited; two
        // separate islands get 1 and 2.
        std::vector<const NavTriangle*> open{&seed};
        while (!open.empty()) {
            const NavTriangle* triangle = open.back();
            open.pop_back();
            for (const auto& connection : triangle->connections) {
                if (connection.neighbour->area != 0) continue;
                // Numbered when it is put on the stack, not when it is taken off, so no triangle
                // is put there twice. The neighbour pointer is const, hence the way through the
                // index.
                triangles[IndexOf(connection.neighbour->id)].area = area;
                open.push_back(connection.neighbour);
            }
        }
    }
}

size_t RecastGraph::IndexOf(uint32_t id) const {
    return tileStarts[mesh->decodePolyIdTile(id)] + mesh->decodePolyIdPoly(id);
}

std::vector<std::array<Vec3, 2>> RecastGraph::GetBorder() const {
    constexpr int kMaxSegments = 48;
    std::vector<std::array<Vec3, 2>> border;
    for (const NavTriangle& triangle : triangles) {
        float ends[kMaxSegments][6];
        int count = 0;
        // Without an array for neighbour refs, Detour returns just the segments that are walls and
        // leaves out the passages to other triangles.
        query->getPolyWallSegments(triangle.id, &everyTriangle, ends[0], nullptr, &count, kMaxSegments);
        for (int i = 0; i < count; ++i) border.push_back({ToVec3(ends[i]), ToVec3(ends[i] + 3)});
    }
    return border;
}

NearestNode RecastGraph::GetNearest(const Vec3& point) const {
    if (!query) return {};
    NearestNode nearest;
    // Nearly all points are on the mesh, where a small box finds the answer among a few triangles.
    for (const float reach : {0.5f, 4.f, 20.f, 100.f}) {
        const Vec3 extents(reach, std::max(reach, walkableHeight), reach);
        dtPolyRef id = 0;
        Vec3 closest;
        query->findNearestPoly(&point.x, &extents.x, &everyTriangle, &id, &closest.x);
        if (!id) continue;
        nearest = {&triangles[IndexOf(id)], closest};
        // A hit is final only within the circle that fits into the box. With a reach of 0.5, a hit
        // 0.7 away near the box's corner may be beaten by a triangle 0.6 away straight ahead, so
        // the next larger box is tried. If none settles it, the last hit stands.
        if (GroundPlane::DistanceSq(point, closest) <= reach * reach) break;
    }
    return nearest;
}

std::optional<Vec3> RecastGraph::Linecast(const Vec3& from, const Vec3& to, const NavTriangle& node) const {
    if (!node.Contains(from)) return from;
    return FindExit({from, node.id}, to);
}

std::optional<Vec3> RecastGraph::FindExit(const Spot& from, const Vec3& to) const {
    dtRaycastHit hit{};
    // A failed raycast counts as blocked right at the start.
    if (dtStatusFailed(query->raycast(from.id, &from.point.x, &to.x, &everyTriangle, 0, &hit))) return from.point;
    // Detour sets t to a huge value when the ray reaches its end without meeting a wall. Otherwise
    // t is the share of the way: 0.25 on a line from x 0 to x 8 puts the exit at x 2.
    if (hit.t >= 1) return {};
    return Lerp(from.point, to, hit.t);
}

NavPath RecastGraph::FindPath(const Vec3& from, const Vec3& to, float padding) const {
    const NearestNode first = GetNearest(from);
    const NearestNode last = GetNearest(to);
    if (!first.node || !last.node) return {};
    const Spot start{first.clampedPosition, first.node->id};
    Spot end{last.clampedPosition, last.node->id};

    dtPolyRef corridor[kMaxCorridor];
    int length = 0;
    query->findPath(start.id, end.id, &start.point.x, &end.point.x, &everyTriangle, corridor, &length, kMaxCorridor);
    if (length == 0) return {};

    // The library also reports success for a corridor that only leads towards the goal.
    const bool reachesGoal = corridor[length - 1] == end.id;
    if (!reachesGoal) {
        // The path then ends in the corridor's last triangle, at the point closest to the goal,
        // moved up to 0.1 inwards so that it doesn't end right on an edge.
        NearestNode stop{&triangles[IndexOf(corridor[length - 1])]};
        query->closestPointOnPoly(stop.node->id, &end.point.x, &stop.clampedPosition.x, nullptr);
        end = {stop.Nudged(0.1f), stop.node->id};
    }
    std::vector<Spot> corners = FindCorners(start, end, {corridor, size_t(length)});
    PadCorners(corners, padding);

    // The corridor may bend around a vertex in open ground, where there is nothing to walk around.
    NavPath path{{start.point}, reachesGoal && corners.size() < kMaxCorners};
    // The last corner that the path keeps. Another is dropped if the line from here to the one
    // after it stays on the mesh: with corners A, B, C and D, and a free line from A to C but not
    // to D, B goes and C stays. The final corner has no successor and stays.
    const Spot* kept = &corners.front();
    for (size_t i = 1; i < corners.size(); ++i) {
        if (i + 1 < corners.size() && !FindExit(*kept, corners[i + 1].point)) continue;
        kept = &corners[i];
        path.waypoints.push_back(kept->point);
    }
    return path;
}

std::vector<RecastGraph::Spot> RecastGraph::FindCorners(const Spot& start, const Spot& end,
                                                        std::span<const uint32_t> corridor) const {
    float points[kMaxCorners][3];
    dtPolyRef ids[kMaxCorners];
    int count = 0;
    query->findStraightPath(&start.point.x, &end.point.x, corridor.data(), int(corridor.size()), points[0], nullptr,
                            ids, &count, kMaxCorners);
    std::vector<Spot> corners{start};
    // Point 0 is the start, which is in the list already. Detour gives the end point the ref 0, so
    // it takes the triangle of the end.
    for (int i = 1; i < count; ++i) corners.push_back({ToVec3(points[i]), ids[i] ? ids[i] : end.id});
    return corners;
}

void RecastGraph::PadCorners(std::vector<Spot>& corners, float padding) const {
    Vec3 previous = corners.front().point;
    for (size_t i = 1; i + 1 < corners.size(); ++i) {
        const Spot corner = corners[i];
        const Vec3 in = Normalize(GroundPlane::Flatten(corner.point - previous));
        const Vec3 out = Normalize(GroundPlane::Flatten(corners[i + 1].point - corner.point));
        // Points away from the inside of the bend: arriving along +x and leaving along +z gives
        // about (0.71, -0.71) in x and z.
        const Vec3 outward = Normalize(in - out);
        // Keeps the corner as it was before padding, so that one shift doesn't skew the direction
        // at the next corner.
        previous = corner.point;

        // Goes out twice the padding and comes halfway back, which centres the corner in narrow
        // gaps. With padding 0.5 it ends 0.5 out on open ground, but 0.3 out where a wall stops it
        // at 0.6.
        const Vec3 farthest = Walk(corner, corner.point + outward * (2 * padding)).point;
        corners[i] = Walk(corner, (corner.point + farthest) / 2.f);
        // Swinging out must not lead into another obstacle.
        if (FindExit(corners[i], corners[i - 1].point)) corners[i] = Walk(corner, corner.point + outward * 0.05f);
    }
}

RecastGraph::Spot RecastGraph::Walk(const Spot& from, const Vec3& to) const {
    constexpr int kMaxVisited = 32;
    dtPolyRef visited[kMaxVisited];
    int count = 0;
    Vec3 reached;
    // Slides along walls instead of crossing them, so the result stays on the mesh. The last
    // triangle visited is the one that holds the reached point.
    query->moveAlongSurface(from.id, &from.point.x, &to.x, &everyTriangle, &reached.x, visited, &count, kMaxVisited);
    return count > 0 ? Spot{reached, visited[count - 1]} : from;
}

}  // namespace engine
