#pragma once

#include "characters/navigation/LevelInterfaces.h"
#include "engine/base/Delegate.h"
#include "engine/navigation/SimulatedAgent.h"

namespace game {

/// Moves its object with an agent of the avoidance simulator, and keeps it on the ground. The object's origin is at its
/// feet. If other code moves the object, the agent is teleported.
class RVOController : public Component, public AvoidanceSettings {
    DESCRIBE(RVOController, Component)
public:
    /// The layers of the ground.
    std::vector<std::string> mask = {"Ground"};
    bool ShouldSnapToGround = true;
    /// Others can't push it aside while it stands.
    bool lockWhenNotMoving = false;
    /// Turns the object in the direction of its movement.
    bool enableRotation = false;
    float rotationSpeed = 30;
    /// The strength with which it is pushed away from walls that are nearer than the falloff.
    float wallAvoidForce = 0;
    float wallAvoidFalloff = 1;

    /// The local player has walked into a zone with another environment.
    static Delegate<void(const IZoneMap::Zone&)>& ZoneChangedEvent();
    /// A character has stepped onto ground with another tag.
    static Delegate<void(SceneObject&, const std::string&)>& GroundTypeChangedEvent();

    /// Sets the desired velocity, which holds until the next call.
    void Move(const Vec3& velocity) { desiredVelocity = velocity; }
    Vec3 velocity() const { return agent->velocity; }
    /// The velocity from the latest avoidance step.
    Vec3 newVelocity() const { return agent->newVelocity; }
    void Teleport(Vec3 position, bool resetVelocities = true);
    /// The position at the height of the ground; nothing is moved.
    Vec3 PlaceGameObjectOnTheGround(const Vec3& position);
    /// 0 where there is no ground. Also raises the two events above.
    float CalculateGroundHeight(const Vec3& position);

    void AddPreUpdateCallback(const Delegate<void()>& callback) { preUpdate.Add(callback); }
    void RemovePreUpdateCallback(const Delegate<void()>& callback) { preUpdate.Remove(callback); }
    void AddPositionChangedCallback(const Delegate<void()>& callback) { positionChanged.Add(callback); }
    void RemovePositionChangedCallback(const Delegate<void()>& callback) { positionChanged.Remove(callback); }

    void OnFrame() override;
    void OnDisabled() override { agent.Leave(); }

private:
    void FollowGround();
    Vec3 CalculateWallAvoidance() const;
    void ReportZone(const Vec3& position);
    void ReportGround(SceneObject& ground);

    SimulatedAgent agent;
    Vec3 desiredVelocity{0};
    /// The object's position after the last step; empty before the first one.
    std::optional<Vec3> lastPosition;
    bool didTeleport = false;
    /// The smoothed height of the ground.
    float adjustedY = 0;
    Delegate<void()> preUpdate;
    Delegate<void()> positionChanged;

    Ref<IZoneMap> levelRoot;
    eEnvironmentType lastEnvironmentType = eEnvironmentType::Unknown;
    Ref<SceneObject> lastGroundGO;
    std::string lastGroundType = "Unknown";
};

}  // namespace game
