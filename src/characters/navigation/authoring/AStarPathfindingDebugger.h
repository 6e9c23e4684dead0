#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// The settings with which tools draw a level's navigation mesh. The game doesn't use them.
class AStarPathfindingDebugger : public Component {
    DESCRIBE(AStarPathfindingDebugger, Component)
public:
    bool doDrawLines = false;
    bool doDrawMesh = false;
    int32_t closeDistanceEdges = -1;
    bool doDrawEdgeTop = false;
    bool doDrawEdgeNormals = false;
    bool doDrawNodeCosts = false;
    bool doPrintNodeCosts = false;
    float navMeshAlpha = 0.5f;
    bool debugNavMeshExistence = false;
    bool tryLoadNavMeshIfNonExists = false;
};

}  // namespace game
