/*
 * Lists the drawing settings for the engine's description of the type; the component has no
 * behaviour of its own.
 */
#include "characters/navigation/authoring/AStarPathfindingDebugger.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(AStarPathfindingDebugger, doDrawLines, doDrawMesh, closeDistanceEdges, doDrawEdgeTop,
                 doDrawEdgeNormals, doDrawNodeCosts, doPrintNodeCosts, navMeshAlpha, debugNavMeshExistence,
                 tryLoadNavMeshIfNonExists)

}  // namespace game
