#pragma once

#include "engine/base/Enum.h"
#include "engine/navigation/SimulatedAgent.h"
#include "engine/scene/Component.h"

namespace engine {

ENUM(AvoidanceQuality, None, Low, High)

/// Walks its object to a destination on the navigation mesh. It plans, steers, avoids others and turns by itself.
class NavAgent : public Component {
    DESCRIBE(NavAgent, Component)
public:
    float speed = 3.5f;
    /// In degrees a second.
    float angularSpeed = 120;
    float acceleration = 8;
    float radius = 0.5f;
    float height = 2;
    /// How far the object stands above the mesh.
    float baseOffset = 0;
    /// Slows down before the destination.
    bool autoBraking = true;
    /// Plans anew when the mesh changes.
    bool autoRepath = true;
    AvoidanceQuality avoidance = AvoidanceQuality::High;
    /// Meshes have neither links across gaps nor kinds of ground, so these two only keep what they are told.
    bool autoTraverseLinks = true;
    uint32_t areaMask = ~0u;

    const Vec3& GetDestination() const { return destination; }
    /// The path is planned in the next frame step.
    void SetDestination(const Vec3& point);
    void Stop();
    bool IsPathPending() const { return isPathPending; }
    float GetRemainingDistance() const;
    const Vec3& GetVelocity() const { return agent->velocity; }
    /// True if the straight line to the target leaves the mesh.
    bool Raycast(const Vec3& target) const;

    void OnFrame() override;
    void OnDisabled() override { agent.Leave(); }

private:
    void FollowAgent();
    void Plan();
    Vec3 Steer();

    SimulatedAgent agent;
    Vec3 destination{0};
    bool isPathPending = false;
    /// The waypoints that are still ahead.
    std::vector<Vec3> waypoints;
    int plannedRevision = 0;
    /// Where it has put the object, to notice when somebody else moves it.
    std::optional<Vec3> placedAt;
};

}  // namespace engine
