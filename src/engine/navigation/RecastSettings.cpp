/*
 * Lists the described settings and sizes a tile so that a single one covers the squared forced
 * bounds, with a few cells to spare.
 */
#include "engine/navigation/RecastSettings.h"

#include "engine/base/Describe.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(RecastSettings, cellSize, characterRadius, walkableHeight, walkableClimb, maxSlope, contourMaxError,
                 tileSizeX, tileSizeZ, mask, excludeMask, forcedBoundsCenter, forcedBoundsSize, useCenterTileOnly,
                 generateFromInputMesh, isSingleInputMesh, showMeshOutline)

void RecastSettings::SetUpNavMeshToFitOnOneTile() {
    const float side = std::max(forcedBoundsSize.x, forcedBoundsSize.z);
    forcedBoundsSize.x = side;
    forcedBoundsSize.z = side;
    // A side of 32 with cells of 0.25 gives 128 + 10 = 138 cells.
    const float cells = side / cellSize + 10;
    // A scan refuses a tile size of 0.
    tileSizeX = cells > 0 && cells < 1e6f ? int(cells) : 0;
    tileSizeZ = tileSizeX;
}

}  // namespace engine
