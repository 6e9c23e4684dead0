#pragma once

#include "engine/base/maths/Maths.h"
#include "engine/scene/Layers.h"

#include <memory>
#include <vector>

namespace engine {

/// A straight wall. It only stops agents that come from its front, the side to which it pushes them.
struct ObstacleEdge {
    Vec3 start{0};
    Vec3 end{0};
    Vec3 pushAwayDir{0};
    float height = 0;
    bool isActive = true;
};

/// An edge as its owner and the simulator share it.
using Obstacle = std::shared_ptr<ObstacleEdge>;
/// Edges that a query has found. Don't store the pointers.
using ObstacleList = std::vector<const ObstacleEdge*>;

/// How an agent keeps out of the way.
struct AvoidanceSettings {
    float radius = 0.4f;
    float height = 2;
    float maxSpeed = 3;
    /// How far it looks for other agents. With 0 it walks through them.
    float neighbourDist = 3;
    /// How many seconds ahead it foresees collisions with agents, and looks for walls.
    float agentTimeHorizon = 2;
    float obstacleTimeHorizon = 0.2f;
    /// It steers clear of walls within this distance, but no farther than its radius. With 0 it walks through them.
    float radiusAgainstObstacles = 5;
    /// It avoids the agents whose type has one of the bits that it collides with.
    uint32_t agentCollisionType = kAllLayers;
    uint32_t agentsToCollideWith = kAllLayers;
    /// A locked agent neither walks nor gives way.
    bool locked = false;
};

/// A disc that the simulator moves over the ground plane. The owner sets the height and the desired velocity.
struct AvoidanceAgent : AvoidanceSettings {
    /// The position of the agent's feet.
    Vec3 position{0};
    Vec3 desiredVelocity{0};
    /// The velocity that the latest avoidance step has chosen.
    Vec3 newVelocity{0};
    /// The same, reduced where walls are in the way.
    Vec3 velocity{0};
};

}  // namespace engine
