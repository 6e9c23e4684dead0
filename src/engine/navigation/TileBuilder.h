#pragma once

#include "engine/navigation/NavGeometry.h"

class dtNavMesh;
struct rcCompactHeightfield;
struct rcConfig;
struct rcHeightfield;
struct rcPolyMesh;

namespace engine {

struct RecastSettings;

/// Turns geometry into the tiles of a navigation mesh.
class TileBuilder {
public:
    TileBuilder(const RecastSettings& settings, NavGeometry geometry, const Bounds& bounds);

    /// Prepares an empty mesh for the tiles. False if the settings or the size of the level allow none.
    bool Initialize(dtNavMesh& mesh);
    /// Builds or replaces the tiles that anything inside the region has an effect on.
    void Build(dtNavMesh& mesh, const Bounds& region, std::span<const NavHole> cuts) const;

private:
    void BuildTile(dtNavMesh& mesh, int x, int z, std::span<const NavHole> cuts) const;
    rcConfig ConfigureTile(int x, int z) const;
    void Rasterize(const rcConfig& config, rcHeightfield& field) const;
    void Carve(const NavHole& hole, rcCompactHeightfield& field) const;
    void AddTile(dtNavMesh& mesh, int x, int z, rcPolyMesh& triangles) const;
    /// The character's radius in cells.
    int GetRadius() const;
    int GetBorder() const { return GetRadius() + 3; }

    const RecastSettings& settings;
    NavGeometry geometry;
    Vec3 min;
    Vec3 max;
    int tilesX = 0;
    int tilesZ = 0;
};

}  // namespace engine
