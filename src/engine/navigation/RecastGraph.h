#pragma once

#include "engine/navigation/NavGeometry.h"
#include "engine/navigation/NavTriangle.h"
#include "engine/navigation/RecastSettings.h"

#include <memory>

class dtNavMesh;
class dtNavMeshQuery;

namespace engine {

class TileBuilder;

/// A way over the navigation mesh.
struct NavPath {
    /// From the start to the end; empty if either is far from the mesh.
    std::vector<Vec3> waypoints;
    /// False if the goal can't be reached: the path then ends as near to it as it gets.
    bool isComplete = false;
};

/// A navigation mesh of triangles. It is empty until it is scanned.
class RecastGraph : public RecastSettings {
public:
    explicit RecastGraph(const RecastSettings& settings = {});
    RecastGraph(const RecastGraph&) = delete;
    ~RecastGraph();

    /// Builds the whole mesh with the current settings.
    void Scan(NavGeometry geometry, std::span<const NavHole> cuts = {});
    /// Rebuilds the tiles in the regions, with all the cuts that there are now.
    void Recut(std::span<const Bounds> regions, std::span<const NavHole> cuts);

    const std::vector<NavTriangle>& GetTriangles() const { return triangles; }
    /// The edges at which the mesh ends; the mesh lies to the right of each.
    std::vector<std::array<Vec3, 2>> GetBorder() const;

    /// Looks up to 100 units far.
    NearestNode GetNearest(const Vec3& point) const;
    /// Where the straight line leaves the mesh; none if it stays on it. `node` is the triangle nearest to `from`.
    std::optional<Vec3> Linecast(const Vec3& from, const Vec3& to, const NavTriangle& node) const;
    /// The path swings out by `padding` at corners, or by half the room that there is.
    NavPath FindPath(const Vec3& from, const Vec3& to, float padding) const;

    /// The library's own view of the mesh, for measuring; null before a scan.
    const dtNavMeshQuery* GetQuery() const { return query.get(); }

private:
    /// A point and the handle of the triangle that it lies on.
    struct Spot {
        Vec3 point;
        uint32_t id;
    };

    void ReadTriangles();
    void ConnectTriangles();
    void NumberAreas();
    size_t IndexOf(uint32_t id) const;

    std::vector<Spot> FindCorners(const Spot& start, const Spot& end, std::span<const uint32_t> corridor) const;
    void PadCorners(std::vector<Spot>& corners, float padding) const;
    Spot Walk(const Spot& from, const Vec3& to) const;
    std::optional<Vec3> FindExit(const Spot& from, const Vec3& to) const;

    std::unique_ptr<TileBuilder> builder;
    std::unique_ptr<dtNavMesh> mesh;
    std::unique_ptr<dtNavMeshQuery> query;
    std::vector<NavTriangle> triangles;
    /// For each tile, the index of its first triangle.
    std::vector<size_t> tileStarts;
};

}  // namespace engine
