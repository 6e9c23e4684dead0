#pragma once

#include "engine/base/Class.h"
#include "engine/base/maths/Maths.h"

#include <string>
#include <vector>

namespace engine {

/// How a navigation mesh is built. Lengths are in world units unless they say otherwise.
struct RecastSettings {
    DESCRIBE_RECORD(RecastSettings)

    float cellSize = 0.25f;
    /// The mesh keeps at least this far from walls and drops.
    float characterRadius = 0.3f;
    float walkableHeight = 2;
    float walkableClimb = 0.5f;
    /// In degrees.
    float maxSlope = 45;
    /// How many cells the border may stray from the geometry.
    float contourMaxError = 1;
    /// In cells. A cut that changes rebuilds the tiles that it touches.
    int tileSizeX = 128;
    int tileSizeZ = 128;

    /// The layers that are scanned, and those of them that only stand in the way.
    std::vector<std::string> mask = {"Ground", "Obstacle"};
    std::vector<std::string> excludeMask = {"Obstacle"};
    /// With a size of zero the mesh covers all the ground.
    Vec3 forcedBoundsCenter{0};
    Vec3 forcedBoundsSize{0};
    /// Builds only the tile in the middle; the geometry around it shapes the tile's edges.
    bool useCenterTileOnly = false;

    /// Builds from the meshes of the level's walkable areas instead of scanning layers.
    bool generateFromInputMesh = false;
    /// With input meshes: the first one alone makes the mesh.
    bool isSingleInputMesh = false;
    /// For tools that draw the mesh.
    bool showMeshOutline = false;

    /// Makes the forced bounds square, and a tile large enough to cover them.
    void SetUpNavMeshToFitOnOneTile();
};

}  // namespace engine
