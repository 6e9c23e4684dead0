#pragma once

#include "core/Names.h"
#include "engine/navigation/Avoidance.h"
#include "engine/scene/Component.h"

#include <span>

namespace engine {
class Simulator;
}

namespace game {

/// The rectangle of the NavmeshCut on its object, as edges for the simulator. The cut adds and controls this component.
/// The simulator may be null in every call.
class RVOContourObstacle : public Component {
    DESCRIBE(RVOContourObstacle, Component)
public:
    void OnLatePostScan(Simulator* simulator);
    void RemoveDynamicObstacles(Simulator* simulator);
    void RemoveStaticObstacles(Simulator* simulator);
    void RemoveStaticObstaclesAndCreateNew(Simulator* simulator);
    void RemoveDynamicObstaclesAndCreateNew(Simulator* simulator);
    void SetObstaclesActive(Simulator* simulator, bool active);
    /// After its first move, a cut has dynamic edges.
    void Move(Simulator* simulator);
    void CreateDynamicEdgesIfNoStaticEdgesExist(Simulator* simulator);

    /// The edges around the cut's rectangle, standing on the ground.
    std::vector<Obstacle> CreateObstacles() const;
    /// An edge from each vertex to the next, pushing outwards.
    std::vector<Obstacle> AddObstacle(std::vector<Vec3> vertices, float height) const;
    /// Makes an outline counter-clockwise.
    static void WindCorrectly(std::span<Vec3> vertices);

    void OnDestroyed() override;

private:
    bool isActive = false;
    std::vector<Obstacle> staticObstacles;
    std::vector<Obstacle> dynamicObstacles;
};

}  // namespace game
