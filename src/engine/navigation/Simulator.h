#pragma once

#include "engine/navigation/Avoidance.h"
#include "engine/navigation/SpatialGrid.h"
#include "engine/scene/Component.h"

#include <span>

class dtObstacleAvoidanceQuery;

namespace engine {

/// Moves agents as they desire, around each other and along walls. It stands beside the NavigationRoot.
class Simulator : public Component {
    DESCRIBE(Simulator, Component)
public:
    /// Seconds between two avoidance steps. In between, agents in a crowd keep the velocity that they have chosen.
    float desiredStepTime = 1.f / 30;
    /// Takes an avoidance step in every frame.
    bool UseHeliakTimeDelta = false;

    Simulator();
    ~Simulator() override;
    /// The simulator of the active root, or null.
    static Simulator* Find();

    void AddAgent(std::shared_ptr<AvoidanceAgent> agent);
    void RemoveAgent(const AvoidanceAgent& agent);

    /// An edge that is in no list yet.
    static Obstacle CreateObstacle(const Vec3& a, const Vec3& b, const Vec3& pushAwayDir, float height, bool isActive);
    static void SetObstacleActive(const Obstacle& obstacle, bool active) { obstacle->isActive = active; }
    /// Static obstacles are quick to search, but each change rebuilds their index.
    void AddObstacle(Obstacle obstacle);
    Obstacle AddObstacle(const Vec3& a, const Vec3& b, const Vec3& pushAwayDir, float height, bool isActive);
    void RemoveObstacle(const Obstacle& obstacle);
    void RemoveObstacles(std::vector<Obstacle> obstacles);
    void AddDynamicObstacle(Obstacle obstacle) { dynamicObstacles.push_back(std::move(obstacle)); }
    void RemoveDynamicObstacle(const Obstacle& obstacle) { std::erase(dynamicObstacles, obstacle); }
    /// Appends the active edges whose squared distance on the ground plane is below rangeSq, the static ones first.
    void GetStaticAndDynamicObstacles(ObstacleList& result, const Vec3& position, float rangeSq) const;

    void OnFrame() override;

private:
    /// The neighbours and walls near an agent in this frame.
    struct Surroundings {
        std::vector<const AvoidanceAgent*> neighbours;
        ObstacleList walls;
    };

    void FindNeighbours(const AvoidanceAgent& agent, std::vector<const AvoidanceAgent*>& neighbours) const;
    void FindWalls(const AvoidanceAgent& agent, float seconds, ObstacleList& walls) const;
    Vec3 ChooseVelocity(const AvoidanceAgent& agent, const Surroundings& near, bool isStepDue);
    void PushApart();

    std::vector<std::shared_ptr<AvoidanceAgent>> agents;
    /// One for each agent.
    std::vector<Surroundings> surroundings;
    SpatialGrid agentGrid;
    std::vector<Obstacle> staticObstacles;
    std::vector<Obstacle> dynamicObstacles;
    mutable SpatialGrid obstacleGrid;
    mutable bool isObstacleGridStale = false;
    std::unique_ptr<dtObstacleAvoidanceQuery> solver;
    float sinceStep = 0;
};

}  // namespace engine
