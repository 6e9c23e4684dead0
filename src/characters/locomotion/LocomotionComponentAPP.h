#pragma once

#include "characters/locomotion/ILocomotionComponent.h"
#include "engine/base/Delegate.h"
#include "engine/navigation/RecastGraph.h"
#include "realtime/replication/IOwnerCallsOnly.h"
#include "shell/util/objects/BaseComponent.h"

#include <optional>

namespace engine {
class PathRequester;
class Simulator;
}  // namespace engine

namespace game {

class NetworkLocomotionComponent;
class RVOController;
struct CinematicEvent;

/// An effect that moves a character by itself, such as a push. It must be Tracked.
class IMovementOverride {
public:
    /// Removes the effect from its receiver.
    virtual void Remove() = 0;

protected:
    ~IMovementOverride() = default;
};

/// Walks its character along paths on the navigation mesh, and raises PathTargetReachedEvent at the end. With an
/// RVOController on the same object, the character also avoids others and follows the ground.
class LocomotionComponentAPP : public BaseComponent,
                               public ILocomotionComponent,
                               public QZ::Replication::IOwnerCallsOnly {
    DESCRIBE(LocomotionComponentAPP, BaseComponent)
public:
    static constexpr std::string_view kPeerMethods = "SetExtraordinaryTransformRPC";

    /// While the player drags a finger, a path that is this much longer than the last one is refused: the character
    /// runs straight at the finger instead of around half the level.
    float maxPathIncrease = 40;
    /// No new search is made while start and destination are both this near to those of the last one.
    float searchAgainTol = 1.5f;
    /// Heads for the next waypoint as soon as it is in sight, instead of when the current one is near.
    bool useCalculateVelocityOnSightOnly = true;
    /// Extends the held path when a new one would turn the character around and be much longer.
    bool tryToAddToExistingPaths = false;
    float pathChangeDirectionDegrees = 180;
    float pathChangeDirectionDistancePercent = 100000;

    Delegate<void()> onNewDestination;
    Delegate<void()> onStop;

    float MaxSpeed() const override { return speed; }
    /// Also sets the angular speed.
    void SetMaxSpeed(float value) override;
    float CurrentSpeed() const override { return glm::length(Velocity()); }
    /// The share of a wide turn that is made in a second.
    float AngularSpeed() const override { return angularSpeed; }
    void SetAngularSpeed(float value) override { angularSpeed = value; }
    bool ShouldIgnoreRotation() const override { return shouldIgnoreRotation; }
    void SetShouldIgnoreRotation(bool ignore) override { shouldIgnoreRotation = ignore; }
    bool PathPending() const override { return canSearch || !canSearchAgain; }
    bool Enabled() const override { return IsEnabled(); }
    void SetEnabled(bool value) override { Component::SetEnabled(value); }
    Vec3 Velocity() const override;
    /// The largest float while the character runs in a straight line.
    float RemainingDistance() const override;
    float ArrivalThreshold() const override { return endReachedDistance; }
    Vec3 Destination() const override { return destination; }
    /// The point is clamped onto the mesh. One that is right beside the character makes it step forward.
    void SetDestination(const Vec3& point) override;
    void Initialize() override;
    void Stop() override;
    bool HasLineOfSight(const Vec3& to, const SceneObject* ignore) const override;
    void TouchTap() override { didTouchBegin = true; }
    void TouchStarted() override;
    void TouchEnded() override;
    bool WasMostRecentDestinationRequestAccepted() const override { return !mostRecentPathWasTooLong; }

    /// Like SetDestination, but calculates the path before it returns.
    void SetDestinationImediately(const Vec3& point);
    /// Runs straight towards the point at full speed, and past it until it is stopped.
    void GoStraightLineToDestination(const Vec3& point);
    /// Stops, and sets the agent's velocity to zero at once.
    void HardStop();
    /// Without avoidance the character passes through other characters and through walls.
    void TurnOnAvoidance(bool on);
    /// True if the point is near the mesh, and in the same area or one that an ability bridge leads to.
    bool CanPathTo(const Vec3& dest) const { return CanPathTo(GetFeetPosition(), dest); }
    bool CanPathTo(const Vec3& start, const Vec3& dest) const;

    /// The point that the character turns to while standing. Ignored while other code has exclusive control of the
    /// rotation.
    void LookAtPosition(std::optional<Vec3> lookAt, bool clearWhenAligned);
    void ClearLookAtPosition();
    bool IsAlreadyBeingRotated() const { return isAlreadyBeingRotated; }
    void ExclusivelyRotate(bool exclusive) { isAlreadyBeingRotated = exclusive; }

    /// New destinations are ignored while an effect moves the character. The effect before it is removed.
    void AddMovementOverride(IMovementOverride* effect);
    void RemoveMovementOverride(const IMovementOverride* effect);

    /// False without a NetworkLocomotionComponent, unless the host's control is overridden.
    bool IsCurrentlyLocallyControlled() const;
    /// Lets this client move a character that another one owns.
    void OverrideHostControl(bool isOverridden) { overrideHostControl = isOverridden; }
    void SetExtraordinaryTransformRPC(Vec2 position, Vec2 velocity, Quat rotation, float distToDestination,
                                      double networkTime);

    engine::Simulator* Simulator() const;
    /// The direction from the character to the next waypoint; zero while it stands.
    const Vec3& TargetDirection() const { return targetDirection; }
    /// The waypoints of the current path, which is kept after a stop.
    const std::vector<Vec3>& GetPathRef() const { return path.waypoints; }
    Vec3 GetFeetPosition() const;
    /// On the ground plane: from the position to the waypoint, and on to the end.
    static float CalculateDistanceOnPath(const NavPath& path, size_t waypointIndex, const Vec3& position);

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override { OnEnabled(); }
    void OnFrame() override;
    void OnDisabled() override;

private:
    Vec3 GetPosition() const { return GetSceneObject().GetPosition(); }
    bool IsLocalPlayer() const;
    bool IsRemotelyDriven() const { return networkLocomotion && !IsCurrentlyLocallyControlled(); }
    void PreRVOUpdate();
    void UpdateDestinationOffset();
    void OnTargetReached();
    void OnCinematic(const CinematicEvent& event);

    void TrySearchPath();
    void SearchPath(bool immediate);
    void OnPathComplete(const NavPath& newPath);
    bool ShouldExtendPathBy(const NavPath& newPath) const;
    void JudgeTouchPath();

    Vec3 CalculateVelocity(const Vec3& current);
    Vec3 CalculateStraightLineVelocity(const Vec3& current);
    Vec3 CalculateVelocityOnSightOnly(const Vec3& current);
    Vec3 CalculateVelocityOriginal(const Vec3& current);
    void AimAt(const Vec3& point, const Vec3& current);
    Vec3 CalculateApproachVelocity() const;
    /// Handles the arrival, once for each path, and gives the velocity for it.
    Vec3 Arrive();
    bool IsAtLastWaypoint() const { return currentWaypointIndex + 1 >= path.waypoints.size(); }
    bool HasPassedTarget() const;
    bool HasArrivedOnSightOnly(const Vec3& current) const;
    bool HasArrivedOriginal(const Vec3& current) const;
    /// Turns the character by one frame's step. True if it faces the direction already.
    bool RotateTowards(const Vec3& direction);

    // Settings that templates may set
    float speed = 3;
    float slowdownDistance = 1.5f;
    float pickNextWaypointDist = 2;
    float endReachedDistance = 0.2f;
    bool isAvoiding = true;
    /// The agent's settings while avoidance is on.
    float RVONeighbourDist = 3;
    float RVOObstacleTimeHorizon = 0.2f;
    float RVORadiusAgainstObstacles = 0.2f;

    Ref<PathRequester> seeker;
    Ref<RVOController> rvoController;
    Ref<IMovementOverride> movementOverrideEffect;
    Ref<NetworkLocomotionComponent> networkLocomotion;
    bool overrideHostControl = false;

    Vec3 destination{0};
    /// The direction of the last destination.
    Vec3 destinationOffset = worldRight;
    NavPath path;
    size_t currentWaypointIndex = 0;
    Vec3 targetPoint{0};
    Vec3 targetDirection{0};
    float distanceToTargetSqr = 0;
    Vec3 previousPosition{0};
    bool canMove = false;
    bool targetReached = false;
    bool doStraightLineMode = false;
    bool checkforArrivalInStraightLineMode = true;

    /// True if a search should be started.
    bool canSearch = true;
    /// True if no search is running.
    bool canSearchAgain = true;
    bool ignorePendingPaths = false;
    /// The least number of seconds between two searches.
    float repathRate = 0.5f;
    double lastRepath = -9999;
    struct PathSearch {
        Vec3 from;
        Vec3 target;
    };
    /// Empty after a stop.
    std::optional<PathSearch> lastSearch;

    bool didTouchBegin = false;
    bool isTouchInProgress = false;
    bool mostRecentPathWasTooLong = false;
    /// The length of the last path that was accepted for the current touch.
    std::optional<float> touchDistance;

    float angularSpeed = 3;
    bool shouldIgnoreRotation = false;
    std::optional<Vec3> lookAtPosition;
    bool clearLookAtPositionWhenAligned = false;
    bool isAlreadyBeingRotated = false;
};

}  // namespace game
