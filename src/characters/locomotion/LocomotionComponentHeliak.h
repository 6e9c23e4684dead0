/*
 * Adapts the engine's NavAgent to the ILocomotionComponent interface. Most calls go straight on to
 * the agent; the component itself holds just the reference, an arrival threshold and the rotation
 * flag. Initialize has to run before the calls that are passed on, since they use navMeshAgent
 * without a test for null.
 */
#pragma once

#include "characters/locomotion/ILocomotionComponent.h"
#include "engine/navigation/NavAgent.h"

namespace game {

/// A locomotion that leaves all the work to the engine's NavAgent. It has no agent before Initialize.
class LocomotionComponentHeliak : public Component, public ILocomotionComponent {
    DESCRIBE(LocomotionComponentHeliak, Component)
public:
    float MaxSpeed() const override { return navMeshAgent->speed; }
    void SetMaxSpeed(float speed) override { navMeshAgent->speed = speed; }
    /// The configured speed, also while the character stands.
    float CurrentSpeed() const override { return navMeshAgent->speed; }
    float AngularSpeed() const override { return navMeshAgent->angularSpeed; }
    void SetAngularSpeed(float speed) override { navMeshAgent->angularSpeed = speed; }
    /// Only stored: the agent turns anyway.
    bool ShouldIgnoreRotation() const override { return shouldIgnoreRotation; }
    void SetShouldIgnoreRotation(bool ignore) override { shouldIgnoreRotation = ignore; }
    bool PathPending() const override { return navMeshAgent->IsPathPending(); }
    bool Enabled() const override { return IsEnabled(); }
    void SetEnabled(bool value) override { Component::SetEnabled(value); }
    Vec3 Velocity() const override { return navMeshAgent->GetVelocity(); }
    float RemainingDistance() const override { return navMeshAgent->GetRemainingDistance(); }
    float ArrivalThreshold() const override { return arrivalThreshold; }
    Vec3 Destination() const override { return navMeshAgent->GetDestination(); }
    void SetDestination(const Vec3& point) override { navMeshAgent->SetDestination(point); }
    void Initialize() override;
    void Stop() override { navMeshAgent->Stop(); }
    // Raycast is true when something blocks the way, hence the negation. The object to ignore is
    // not used.
    bool HasLineOfSight(const Vec3& to, const SceneObject*) const override { return !navMeshAgent->Raycast(to); }
    void TouchTap() override {}
    void TouchStarted() override {}
    void TouchEnded() override {}
    // Nothing is refused here for the length of its path, so the answer is constant.
    bool WasMostRecentDestinationRequestAccepted() const override { return true; }

private:
    Ref<NavAgent> navMeshAgent;
    // Initialize does not pass this distance to the agent, so changing it does not move the point
    // where the agent stops.
    float arrivalThreshold = 0.3f;
    bool shouldIgnoreRotation = false;
};

}  // namespace game
