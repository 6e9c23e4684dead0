/*
 * Turns level geometry into the tiles of a Detour mesh. Initialize must succeed first: it lays out
 * the grid of tiles that Build walks through. For each tile that a region touches, BuildTile
 * rasterizes the triangles into columns of cells, carves out holes and cuts, shrinks the ground by
 * the character's radius, and traces what is left into triangles, which AddTile hands to the mesh.
 * The geometry stays in the builder, so Build can be called again with other cuts.
 */
#include "engine/navigation/TileBuilder.h"

#include "engine/base/system/Log.h"
#include "engine/base/text/Format.h"
#include "engine/navigation/GroundPlane.h"
#include "engine/navigation/RecastSettings.h"

#include <algorithm>
#include <bit>
#include <memory>
#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

namespace engine {

/// A power of two, so that ground at a round height lies exactly on a cell.
constexpr float kCellHeight = 0.125f;
constexpr int kMaxTileSize = 4096;
// This many tiles take 11 bits of a handle, which leaves 11 bits, or 2048 triangles, for each
// tile.
constexpr int kMaxTiles = 1024;
/// The bits of a triangle's handle that tile and triangle numbers share.
constexpr int kHandleBits = 22;

TileBuilder::TileBuilder(const RecastSettings& settings, NavGeometry geometry, const Bounds& bounds)
    : settings(settings), geometry(std::move(geometry)), min(bounds.Min()), max(bounds.Max()) {
    // A whole number keeps round heights on cell borders: a lowest point of -0.3 gives -2, and
    // ground at 0 then lies 16 cells up.
    min.y = std::floor(min.y) - 1;
    // Makes room for what hangs over the highest ground, which would otherwise be clipped and not
    // count as too low a ceiling.
    max.y += settings.walkableHeight;
}

bool TileBuilder::Initialize(dtNavMesh& mesh) {
    const auto [smaller, larger] = std::minmax(settings.tileSizeX, settings.tileSizeZ);
    // Written as a negation so that a cell size that is not a number fails too.
    if (!(settings.cellSize >= 0.01f) || smaller < 1 || larger > kMaxTileSize) return false;
    const float width = float(settings.tileSizeX) * settings.cellSize;
    const float depth = float(settings.tileSizeZ) * settings.cellSize;
    // Tiles of 128 cells of 0.25 are 32 wide, so 100 units need 4 columns.
    const float columns = std::ceil((max.x - min.x) / width);
    const float rows = std::ceil((max.z - min.z) / depth);
    if (!(columns >= 1 && rows >= 1 && columns * rows <= kMaxTiles)) return false;

    tilesX = int(columns);
    tilesZ = int(rows);
    // 16 tiles take 5 bits and leave 17 for triangles. The remaining 10 bits of a 32-bit handle
    // are the fewest that Detour accepts for the salt, by which it tells handles of removed tiles.
    const int tileBits = std::bit_width(unsigned(tilesX * tilesZ));
    const dtNavMeshParams params{{min.x, min.y, min.z}, width, depth, 1 << tileBits, 1 << (kHandleBits - tileBits)};
    return dtStatusSucceed(mesh.init(&params));
}

int TileBuilder::GetRadius() const {
    // Rounds up, so the distance from walls is never less than asked for: 0.3 with cells of 0.25
    // makes 2 cells. Clamping before the cast keeps odd settings from overflowing it.
    return int(std::clamp(std::ceil(settings.characterRadius / settings.cellSize), 0.f, 100.f));
}

void TileBuilder::Build(dtNavMesh& mesh, const Bounds& region, std::span<const NavHole> cuts) const {
    for (int z = 0; z < tilesZ; ++z) {
        for (int x = 0; x < tilesX; ++x) {
            if (settings.useCenterTileOnly && (x != tilesX / 2 || z != tilesZ / 2)) continue;
            const rcConfig config = ConfigureTile(x, z);
            // These bounds include the tile's border, so a cut just outside a tile rebuilds it as
            // well, and the edges of both neighbours still match.
            const bool overlaps = region.Min().x <= config.bmax[0] && region.Max().x >= config.bmin[0] &&
                                  region.Min().z <= config.bmax[2] && region.Max().z >= config.bmin[2];
            if (overlaps) BuildTile(mesh, x, z, cuts);
        }
    }
}

rcConfig TileBuilder::ConfigureTile(int x, int z) const {
    rcConfig config{};
    config.cs = settings.cellSize;
    config.ch = kCellHeight;
    config.borderSize = GetBorder();
    config.width = settings.tileSizeX + 2 * config.borderSize;
    config.height = settings.tileSizeZ + 2 * config.borderSize;
    // The border starts before the tile itself: with a border of 5, tile 1 of 128 cells begins at
    // cell 123 and is 138 wide.
    config.bmin[0] = min.x + float(x * settings.tileSizeX - config.borderSize) * config.cs;
    config.bmin[1] = min.y;
    config.bmin[2] = min.z + float(z * settings.tileSizeZ - config.borderSize) * config.cs;
    config.bmax[0] = config.bmin[0] + float(config.width) * config.cs;
    config.bmax[1] = max.y;
    config.bmax[2] = config.bmin[2] + float(config.height) * config.cs;
    // Both roundings are strict: a height of 2.05 needs 17 free cells, while a climb of 0.55
    // allows only 4.
    config.walkableHeight = int(std::ceil(settings.walkableHeight / kCellHeight));
    config.walkableClimb = int(settings.walkableClimb / kCellHeight);
    config.walkableRadius = GetRadius();
    config.maxEdgeLen = int(12 / config.cs);
    config.maxSimplificationError = settings.contourMaxError;
    config.minRegionArea = 8;
    config.mergeRegionArea = 400;
    // Keeps Recast from merging triangles into larger polygons; the graph is made of triangles.
    config.maxVertsPerPoly = 3;
    return config;
}

void TileBuilder::BuildTile(dtNavMesh& mesh, int x, int z, std::span<const NavHole> cuts) const {
    // Detour refuses a second tile in the same place. If a later step fails or finds no ground,
    // the place stays empty.
    mesh.removeTile(mesh.getTileRefAt(x, z, 0), nullptr, nullptr);

    rcContext context(false);
    const rcConfig config = ConfigureTile(x, z);
    const std::unique_ptr<rcHeightfield, void (*)(rcHeightfield*)> solid(rcAllocHeightfield(), rcFreeHeightField);
    const std::unique_ptr<rcCompactHeightfield, void (*)(rcCompactHeightfield*)> open(rcAllocCompactHeightfield(),
                                                                                      rcFreeCompactHeightfield);
    const std::unique_ptr<rcContourSet, void (*)(rcContourSet*)> contours(rcAllocContourSet(), rcFreeContourSet);
    const std::unique_ptr<rcPolyMesh, void (*)(rcPolyMesh*)> triangles(rcAllocPolyMesh(), rcFreePolyMesh);
    const auto fail = [&] { LogError(Format("Navigation tile {0}, {1} can't be built and stays empty", x, z)); };

    if (!rcCreateHeightfield(&context, *solid, config.width, config.height, config.bmin, config.bmax, config.cs,
                             config.ch))
        return fail();
    Rasterize(config, *solid);
    if (!rcBuildCompactHeightfield(&context, config.walkableHeight, config.walkableClimb, *solid, *open)) return fail();
    // No walkable ground is a normal result and not worth an error.
    if (open->spanCount == 0) return;

    // Carving must come before the erosion, so that the mesh keeps the character's radius away
    // from holes and cuts too.
    for (const NavHole& hole : geometry.holes) Carve(hole, *open);
    for (const NavHole& cut : cuts) Carve(cut, *open);
    if (!rcErodeWalkableArea(&context, config.walkableRadius, *open)) return fail();
    // The regions are grown from this distance field, so it has to exist first.
    if (!rcBuildDistanceField(&context, *open)) return fail();
    if (!rcBuildRegions(&context, *open, config.borderSize, config.minRegionArea, config.mergeRegionArea))
        return fail();
    if (!rcBuildContours(&context, *open, config.maxSimplificationError, config.maxEdgeLen, *contours)) return fail();
    if (contours->nconts == 0) return;
    if (!rcBuildPolyMesh(&context, *contours, config.maxVertsPerPoly, *triangles)) return fail();
    if (triangles->npolys > 0) AddTile(mesh, x, z, *triangles);
}

void TileBuilder::Rasterize(const rcConfig& config, rcHeightfield& field) const {
    rcContext context(false);
    const float leastUprightness = std::cos(glm::radians(settings.maxSlope));
    for (const auto& [corners, isGround] : geometry.triangles) {
        const auto& [a, b, c] = corners;
        // The absolute value accepts triangles of either winding. At a slope limit of 45 degrees
        // the normal's y must be at least 0.707.
        const bool isWalkable = isGround && std::abs(Normalize(glm::cross(b - a, c - a)).y) >= leastUprightness;
        // Unwalkable triangles go in as well, because they block the way and the room overhead.
        rcRasterizeTriangle(&context, &a.x, &b.x, &c.x, isWalkable ? RC_WALKABLE_AREA : RC_NULL_AREA, field,
                            config.walkableClimb);
    }
    rcFilterWalkableLowHeightSpans(&context, config.walkableHeight, field);
}

/// True if the outline covers any part of the cell, so that a wall thinner than a cell still blocks the way.
static bool Touches(const std::vector<Vec3>& outline, const Vec3& cellCentre, float cellSize) {
    // Looks for a side that has the whole cell beyond it, so the outline must be convex. The
    // cell's own axes need no test, as Carve visits only cells within the hole's bounds.
    for (size_t i = 0; i < outline.size(); ++i) {
        const Vec3 outward = GroundPlane::RightOf(outline[(i + 1) % outline.size()] - outline[i]);
        // Half the cell's extent towards the side, slightly less so that a cell that merely
        // touches it stays free: facing x, a cell of 0.25 reaches 0.1225, and its centre is 0.125
        // away.
        const float reach = 0.49f * cellSize * (std::abs(outward.x) + std::abs(outward.z));
        if (glm::dot(cellCentre - outline[i], outward) > reach) return false;
    }
    return true;
}

void TileBuilder::Carve(const NavHole& hole, rcCompactHeightfield& field) const {
    const Vec3 origin(field.bmin[0], field.bmin[1], field.bmin[2]);
    const Vec3 cell(field.cs, field.ch, field.cs);
    const Vec3 low = (hole.bounds.Min() - origin) / cell;
    const Vec3 high = (hole.bounds.Max() - origin) / cell;
    if (!(high.x >= 0 && high.z >= 0 && low.x < float(field.width) && low.z < float(field.height))) return;

    // Limits the range to the field while it is still in floats, so a huge hole can't overflow the
    // casts.
    const float lastX = std::min(high.x, float(field.width - 1));
    const float lastZ = std::min(high.z, float(field.height - 1));
    for (int z = int(std::max(low.z, 0.f)); float(z) <= lastZ; ++z) {
        for (int x = int(std::max(low.x, 0.f)); float(x) <= lastX; ++x) {
            if (!Touches(hole.outline, origin + Vec3(x + 0.5, 0, z + 0.5) * cell, field.cs)) continue;
            const rcCompactCell& column = field.cells[x + z * field.width];
            for (unsigned span = column.index; span < column.index + column.count; ++span) {
                const float floor = field.spans[span].y;
                // Blocks ground from which a character would reach into the hole. If the hole
                // spans cells 20 to 36 and the walkable height is 16, that is every floor from 5
                // to 37. The 1 makes up for surfaces lying one cell above the ground.
                const bool isInTheWay = floor - 1 <= high.y && floor + float(field.walkableHeight) > low.y;
                if (isInTheWay) field.areas[span] = RC_NULL_AREA;
            }
        }
    }
}

void TileBuilder::AddTile(dtNavMesh& mesh, int x, int z, rcPolyMesh& triangles) const {
    // Queries skip triangles without a flag.
    std::fill_n(triangles.flags, triangles.npolys, 1);
    // A rasterized surface lies on top of its cell, one cell above the ground.
    dtNavMeshCreateParams params{.verts = triangles.verts,
                                 .vertCount = triangles.nverts,
                                 .polys = triangles.polys,
                                 .polyFlags = triangles.flags,
                                 .polyAreas = triangles.areas,
                                 .polyCount = triangles.npolys,
                                 .nvp = triangles.nvp,
                                 .tileX = x,
                                 .tileY = z,
                                 .bmin = {triangles.bmin[0], triangles.bmin[1] - kCellHeight, triangles.bmin[2]},
                                 .bmax = {triangles.bmax[0], triangles.bmax[1], triangles.bmax[2]},
                                 .walkableHeight = settings.walkableHeight,
                                 .walkableRadius = settings.characterRadius,
                                 .walkableClimb = settings.walkableClimb,
                                 .cs = triangles.cs,
                                 .ch = triangles.ch,
                                 .buildBvTree = true};
    unsigned char* data = nullptr;
    int size = 0;
    // A tile with more triangles than its share of the handle bits can number is turned away
    // before anything is allocated.
    const bool isPacked = triangles.npolys <= mesh.getParams()->maxPolys && dtCreateNavMeshData(&params, &data, &size);
    // On success the mesh owns the data and frees it with the tile. Otherwise it is still ours to
    // free; it is null if nothing was packed, which dtFree accepts.
    if (isPacked && dtStatusSucceed(mesh.addTile(data, size, DT_TILE_FREE_DATA, 0, nullptr))) return;
    dtFree(data);
    LogError(Format("Navigation tile {0}, {1} doesn't fit into the mesh and stays empty", x, z));
}

}  // namespace engine
