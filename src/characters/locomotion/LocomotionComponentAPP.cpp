/*
 * Walks a character to its destination, frame by frame. SetDestination only records a goal;
 * TrySearchPath hands it to the seeker when a search is due, and OnPathComplete stores the result
 * and turns canMove on. From then on OnFrame aims at the current waypoint, turns the character and
 * gives the velocity to rvoController, or moves the object itself if there is none. Straight-line
 * mode heads for the destination without waypoints. Stop clears canMove and canSearch and sets
 * ignorePendingPaths, so a search that ends later can't start the character again before the next
 * destination is set.
 */
#include "characters/locomotion/LocomotionComponentAPP.h"

#include "characters/control/PlayerManager.h"
#include "characters/navigation/AStarPathfindingAbilityBridge.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "characters/navigation/RVOController.h"
#include "characters/network/NetworkLocomotionComponent.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/navigation/GroundPlane.h"
#include "engine/navigation/NavigationRoot.h"
#include "engine/navigation/PathRequester.h"
#include "engine/navigation/Simulator.h"
#include "shell/events/EventManager.h"
#include "shell/events/StoryEvents.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

using namespace GameUtils;

DESCRIBE_MEMBERS(LocomotionComponentAPP, maxPathIncrease, searchAgainTol, useCalculateVelocityOnSightOnly,
                 tryToAddToExistingPaths, pathChangeDirectionDegrees, pathChangeDirectionDistancePercent, speed,
                 slowdownDistance, pickNextWaypointDist, endReachedDistance, isAvoiding, RVONeighbourDist,
                 RVOObstacleTimeHorizon, RVORadiusAgainstObstacles, SetExtraordinaryTransformRPC)

/// Below this distance, the direction to a point changes too quickly to turn to it.
constexpr float kLeastTurnDistance = 0.5f;
/// The maximum distance of a reachable point from the mesh.
constexpr float kReachBeyondMesh = 1.5f;
constexpr uint32_t kSightBlockingLayers = 0x00FFFFFF;

void LocomotionComponentAPP::OnCreated() {
    SceneObject& object = GetSceneObject();
    seeker = &object.GetOrAdd<PathRequester>();
    seeker->onPathComplete.Add(this, &LocomotionComponentAPP::OnPathComplete);
    repathRate = PlayerManager::IsPlayer(&object) ? 0 : 0.3f;

    networkLocomotion = object.Get<NetworkLocomotionComponent>();
    if (networkLocomotion) ReplicationView::Observe(*this);
    rvoController = object.Get<RVOController>();
    // If avoidance is on from the start, the controller's own settings are kept here, so that
    // TurnOnAvoidance can bring them back after it was off, and the call below does nothing. If it
    // is off, that call writes this component's values into the controller.
    if (rvoController && isAvoiding) {
        RVONeighbourDist = rvoController->neighbourDist;
        RVOObstacleTimeHorizon = rvoController->obstacleTimeHorizon;
        RVORadiusAgainstObstacles = rvoController->radiusAgainstObstacles;
    }
    TurnOnAvoidance(true);
    if (rvoController) rvoController->wallAvoidForce = 0;
    SetMaxSpeed(speed);
    Stop();
}

void LocomotionComponentAPP::OnEnabled() {
    Stop();
    // A search that was running when the component was disabled may never report back, and
    // TrySearchPath would wait for it forever.
    canSearchAgain = true;
    if (rvoController) {
        rvoController->SetEnabled(true);
        // OnStarted also calls this method.
        rvoController->RemovePreUpdateCallback({this, &LocomotionComponentAPP::PreRVOUpdate});
        rvoController->AddPreUpdateCallback({this, &LocomotionComponentAPP::PreRVOUpdate});
    }
    EventManager::AddListener(this, &LocomotionComponentAPP::OnCinematic);
}

void LocomotionComponentAPP::OnDisabled() {
    if (rvoController) {
        rvoController->RemovePreUpdateCallback({this, &LocomotionComponentAPP::PreRVOUpdate});
        rvoController->Move(Vec3(0));
        rvoController->Teleport(GetPosition());
        rvoController->SetEnabled(false);
    }
    EventManager::RemoveListener(this, &LocomotionComponentAPP::OnCinematic);
}

void LocomotionComponentAPP::Initialize() {
    if (!NavigationRoot::Active())
        return LogError(GetName() + " can't walk: the scene's path-finding instance is missing");
    GetSceneObject().GetOrAdd<PathRequester>().obstaclePadding = 1;
    previousPosition = GetPosition();
    destinationOffset = worldRight;
    Stop();
}

void LocomotionComponentAPP::OnFrame() {
    TrySearchPath();
    Vec3 velocity(0);
    // Cleared in each frame, since CalculateVelocity returns without aiming when no waypoint is
    // left, and the character would turn to an old target.
    targetDirection = Vec3(0);
    if (canMove) {
        if (clearLookAtPositionWhenAligned) lookAtPosition.reset();
        velocity = CalculateVelocity(GetFeetPosition());
        const bool hasHeading = targetDirection != Vec3(0) && distanceToTargetSqr > Square(kLeastTurnDistance);
        if (hasHeading && !shouldIgnoreRotation) RotateTowards(targetDirection);
    } else if (lookAtPosition) {
        const bool isAligned = RotateTowards(*lookAtPosition - GetPosition());
        if (isAligned && clearLookAtPositionWhenAligned) lookAtPosition.reset();
    }

    // Must come before the move: HasPassedTarget tests the stretch from here to the position in
    // the next frame.
    previousPosition = GetPosition();
    if (rvoController) rvoController->Move(velocity);
    else GetSceneObject().Move(velocity * GetClock().delta);
    if (IsRemotelyDriven()) networkLocomotion->NetworkUpdate();
}

void LocomotionComponentAPP::OnCinematic(const CinematicEvent& event) {
    if (event.type != CinematicEvent::eType::starting) return;
    const bool isPlayer = PlayerManager::IsPlayer(&GetSceneObject());
    const bool mayMove = isPlayer ? event.switches.AllowPlayerNavigation : event.switches.AllowNormalNPCBehaviour;
    if (!mayMove) Stop();
}

bool LocomotionComponentAPP::IsLocalPlayer() const {
    return PlayerManager::IsLocalPlayer(&GetSceneObject());
}

bool LocomotionComponentAPP::IsCurrentlyLocallyControlled() const {
    return overrideHostControl || (networkLocomotion && networkLocomotion->IsCurrentlyLocal());
}

void LocomotionComponentAPP::PreRVOUpdate() {
    if (IsRemotelyDriven()) rvoController->Teleport(networkLocomotion->GetHostPosition(), false);
}

void LocomotionComponentAPP::SetExtraordinaryTransformRPC(Vec2 position, Vec2 velocity, Quat rotation,
                                                          float distToDestination, double networkTime) {
    if (networkLocomotion)
        networkLocomotion->SetTransformInterpolated(position, velocity, rotation, distToDestination, networkTime);
}

Simulator* LocomotionComponentAPP::Simulator() const {
    return engine::Simulator::Find();
}

void LocomotionComponentAPP::SetMaxSpeed(float value) {
    speed = value;
    angularSpeed = value;
    if (rvoController) rvoController->maxSpeed = value;
}

Vec3 LocomotionComponentAPP::Velocity() const {
    if (IsRemotelyDriven()) return networkLocomotion->CalculateHostVelocity();
    return rvoController ? rvoController->velocity() : Vec3(0);
}

Vec3 LocomotionComponentAPP::GetFeetPosition() const {
    // Characters have their origin at their feet, not in the middle of their height.
    return GetPosition();
}

// A standing character has 0 left to go. In straight-line mode no path is followed, so callers get
// the largest float instead of an old path's length.
float LocomotionComponentAPP::RemainingDistance() const {
    if (!canMove) return 0;
    if (doStraightLineMode) return std::numeric_limits<float>::max();
    return CalculateDistanceOnPath(path, currentWaypointIndex, GetPosition());
}

// Adds up the legs on the ground plane: from (0, 0, 0) with the waypoints (3, 0, 0) and (3, 0, 4)
// still ahead, it gives 3 + 4 = 7. An index past the end gives 0.
float LocomotionComponentAPP::CalculateDistanceOnPath(const NavPath& path, size_t waypointIndex, const Vec3& position) {
    float distance = 0;
    Vec3 from = position;
    for (size_t i = waypointIndex; i < path.waypoints.size(); ++i) {
        distance += GetDistXZ(from, path.waypoints[i]);
        from = path.waypoints[i];
    }
    return distance;
}

// Destinations

void LocomotionComponentAPP::SetDestination(const Vec3& point) {
    // While a movement override is set, new goals are dropped, and onNewDestination isn't called
    // either.
    if (movementOverrideEffect) return;
    onNewDestination();
    const NavigationRoot* root = NavigationRoot::Active();
    if (!root || !root->GetGraph()) {
        LogError("LocomotionComponentAPP::Destination No nav msh exists!");
        return OnTargetReached();
    }
    // The first destination of a touch starts afresh: with touchDistance empty, JudgeTouchPath
    // can't call its path too long. Paths of later destinations in the same touch are compared
    // with it.
    if (didTouchBegin && IsLocalPlayer()) {
        touchDistance.reset();
        didTouchBegin = false;
        mostRecentPathWasTooLong = false;
        doStraightLineMode = false;
    }

    // A goal this near would count as reached at once or be too close to turn to, so it is moved
    // out along the last direction. If endReachedDistance is 0.2, leastStep is 0.5 + 0.1 = 0.6,
    // and a goal 0.4 away is replaced by one 0.6 away.
    const float leastStep = std::max(endReachedDistance, kLeastTurnDistance) + 0.1f;
    const bool isTooNear = GetDistXZ(GetPosition(), point) <= leastStep;
    const Vec3 goal = isTooNear ? GetPosition() + destinationOffset * leastStep : point;
    destination = AStarPathfindingUtils::CalculatePointOnNavMesh(goal, Simulator(), 0.1f);
    UpdateDestinationOffset();
    ignorePendingPaths = false;
    canSearch = true;
}

void LocomotionComponentAPP::SetDestinationImediately(const Vec3& point) {
    SetDestination(point);
    if (canSearch) SearchPath(true);
}

// Needs no path, so results still on their way are ignored; one of them could otherwise end
// straight-line mode. Arrival isn't checked on this walk, so it goes on until something stops it,
// such as TouchEnded.
void LocomotionComponentAPP::GoStraightLineToDestination(const Vec3& point) {
    canMove = true;
    destination = point;
    UpdateDestinationOffset();
    checkforArrivalInStraightLineMode = false;
    doStraightLineMode = true;
    ignorePendingPaths = true;
    targetReached = false;
}

void LocomotionComponentAPP::UpdateDestinationOffset() {
    Vec3 offset = destination - GetPosition();
    if (NormalizeXZ(offset)) destinationOffset = offset;
}

void LocomotionComponentAPP::Stop() {
    onStop();
    destination = GetPosition();
    canSearch = false;
    ignorePendingPaths = true;
    canMove = false;
    // Without this, SearchPath would take a walk to the same goal from the same place for a repeat
    // and skip it.
    lastSearch.reset();
}

void LocomotionComponentAPP::HardStop() {
    Stop();
    if (!rvoController) return;
    rvoController->Move(Vec3(0));
    rvoController->Teleport(GetPosition());
}

void LocomotionComponentAPP::OnTargetReached() {
    Stop();
    // Stop has just set destination to the character's position, so listeners get the place where
    // it stands, not the goal it was given.
    EventManager::Raise(PathTargetReachedEvent{.position = destination, .pather = &GetSceneObject()});
}

void LocomotionComponentAPP::TouchStarted() {
    didTouchBegin = true;
    isTouchInProgress = true;
}

void LocomotionComponentAPP::TouchEnded() {
    isTouchInProgress = false;
    // Only a straight-line walk ends with the touch; a walk along a path continues to its
    // destination.
    if (doStraightLineMode) Stop();
}

void LocomotionComponentAPP::AddMovementOverride(IMovementOverride* effect) {
    if (auto* previous = movementOverrideEffect.Get()) previous->Remove();
    movementOverrideEffect = effect;
}

void LocomotionComponentAPP::RemoveMovementOverride(const IMovementOverride* effect) {
    // An effect that was already replaced may still ask for its removal, and must not clear its
    // successor.
    if (movementOverrideEffect == effect) movementOverrideEffect = nullptr;
}

void LocomotionComponentAPP::TurnOnAvoidance(bool on) {
    if (!rvoController || on == isAvoiding) return;
    isAvoiding = on;
    rvoController->neighbourDist = on ? RVONeighbourDist : 0;
    rvoController->obstacleTimeHorizon = on ? RVOObstacleTimeHorizon : 0;
    rvoController->radiusAgainstObstacles = on ? RVORadiusAgainstObstacles : 0;
}

bool LocomotionComponentAPP::CanPathTo(const Vec3& start, const Vec3& dest) const {
    const NearestNode from = AStarPathfindingUtils::GetNearest(start);
    const NearestNode to = AStarPathfindingUtils::GetNearest(dest);
    if (!from.node || !to.node) return false;
    const Vec3 clamped = AStarPathfindingUtils::CalculatePointOnNavMesh(dest, Simulator(), 0, to);
    // A point slightly off the mesh still counts: 1 away from the edge passes, 2 away doesn't.
    if (GetDistXZ(dest, clamped) > kReachBeyondMesh) return false;
    return from.node->area == to.node->area || AStarPathfindingAbilityBridge::IsLinked(from.node->area, to.node->area);
}

bool LocomotionComponentAPP::HasLineOfSight(const Vec3& to, const SceneObject* ignore) const {
    const Vec3 lift = worldUp * 0.5f;
    const auto hit = Cast::Between(GetPosition() + lift, to + lift, kSightBlockingLayers).FindFirst();
    return !hit || &hit->collider->GetSceneObject() == ignore;
}

// Paths

void LocomotionComponentAPP::TrySearchPath() {
    if (canSearch && canSearchAgain && GetClock().time - lastRepath >= repathRate) SearchPath(false);
}

void LocomotionComponentAPP::SearchPath(bool immediate) {
    canSearch = false;
    const auto isNear = [this](const Vec3& a, const Vec3& b) { return GetDistSqXZ(a, b) < Square(searchAgainTol); };
    // The search is skipped if start and goal are both within searchAgainTol of the last ones, and
    // the character stays on the path it has.
    if (lastSearch && isNear(lastSearch->from, GetPosition()) && isNear(lastSearch->target, destination)) return;

    lastSearch = {GetPosition(), destination};
    lastRepath = GetClock().time;
    canSearchAgain = false;
    seeker->StartPath(GetFeetPosition(), destination);
    if (immediate) seeker->Finish();
}

void LocomotionComponentAPP::OnPathComplete(const NavPath& newPath) {
    // Set even for a result that is ignored, or no further search could start after a Stop during
    // a search.
    canSearchAgain = true;
    if (ignorePendingPaths) return;
    if (ShouldExtendPathBy(newPath)) return path.waypoints.push_back(newPath.waypoints.back());

    path = newPath;
    currentWaypointIndex = 0;
    targetReached = false;
    const bool isLocalPlayer = IsLocalPlayer();
    // Straight-line mode stays on when the character has stopped. A joystick must still be able to start a walk then.
    if (isLocalPlayer && !isTouchInProgress && doStraightLineMode && canMove) return;

    canMove = true;
    if (path.waypoints.size() > 1) currentWaypointIndex = 1;
    doStraightLineMode = false;
    // This reads RemainingDistance, so canMove must be on and straight-line mode off by now;
    // otherwise it would get 0 or the largest float.
    if (isLocalPlayer) JudgeTouchPath();
}

// Decides if the new end is added to the old path instead of replacing it. This needs a new path
// that leads away from the facing direction and isn't much shorter than the extended one, and a
// new end that is visible from the old end. With a limit of 0.8, lengths of 9 for the new and 10
// for the extended path give 0.9, so the old path is extended.
bool LocomotionComponentAPP::ShouldExtendPathBy(const NavPath& newPath) const {
    if (!tryToAddToExistingPaths || doStraightLineMode || !touchDistance) return false;
    if (path.waypoints.empty() || newPath.waypoints.empty()) return false;
    const auto firstGoal = [](const NavPath& any) { return any.waypoints.size() > 1 ? size_t(1) : size_t(0); };

    Vec3 direction = newPath.waypoints[firstGoal(newPath)] - GetPosition();
    if (!NormalizeXZ(direction)) return false;
    // The degrees aren't converted to radians, because character data is tuned to this result.
    if (DotXZ(direction, GetSceneObject().GetForward()) >= std::cos(pathChangeDirectionDegrees)) return false;

    const Vec3& oldEnd = path.waypoints.back();
    const Vec3& newEnd = newPath.waypoints.back();
    const float extended = GetDistXZ(oldEnd, newEnd) + CalculateDistanceOnPath(path, firstGoal(path), GetPosition());
    const float replaced = CalculateDistanceOnPath(newPath, firstGoal(newPath), GetPosition());
    if (extended <= 0 || replaced / extended <= pathChangeDirectionDistancePercent) return false;
    return AStarPathfindingUtils::IsVisible(oldEnd, newEnd, Simulator());
}

void LocomotionComponentAPP::JudgeTouchPath() {
    const float distance = RemainingDistance();
    // With maxPathIncrease at 5 and 8 as the last accepted length, a path of 14 is 6 longer and
    // refused. The character then heads straight for the destination, and touchDistance stays 8
    // for the next comparison.
    mostRecentPathWasTooLong = touchDistance && distance - *touchDistance > maxPathIncrease;
    if (mostRecentPathWasTooLong) {
        checkforArrivalInStraightLineMode = true;
        doStraightLineMode = true;
    } else {
        touchDistance = distance;
    }
}

// Steering

Vec3 LocomotionComponentAPP::CalculateVelocity(const Vec3& current) {
    if (doStraightLineMode) return CalculateStraightLineVelocity(current);
    if (currentWaypointIndex >= path.waypoints.size()) return Vec3(0);
    AimAt(path.waypoints[currentWaypointIndex], current);
    return useCalculateVelocityOnSightOnly ? CalculateVelocityOnSightOnly(current) : CalculateVelocityOriginal(current);
}

Vec3 LocomotionComponentAPP::CalculateStraightLineVelocity(const Vec3& current) {
    AimAt(destination, current);
    if (checkforArrivalInStraightLineMode) {
        if (useCalculateVelocityOnSightOnly ? HasArrivedOnSightOnly(current) : HasArrivedOriginal(current))
            return Arrive();
    }
    return Normalize(targetDirection) * speed;
}

Vec3 LocomotionComponentAPP::CalculateVelocityOnSightOnly(const Vec3& current) {
    if (HasArrivedOnSightOnly(current)) {
        if (IsAtLastWaypoint()) return Arrive();
        AimAt(path.waypoints[++currentWaypointIndex], current);
    }
    return CalculateApproachVelocity();
}

Vec3 LocomotionComponentAPP::CalculateVelocityOriginal(const Vec3& current) {
    const auto isEndNextAndInSight = [&] {
        return currentWaypointIndex + 2 == path.waypoints.size() &&
               AStarPathfindingUtils::IsVisible(current, path.waypoints.back(), Simulator());
    };
    // Skips waypoints that are near, and the last but one if the end is in sight: of 4 waypoints,
    // index 2 is that one, since 2 + 2 = 4. The loop can't run past the end, because the last
    // waypoint returns.
    while (distanceToTargetSqr <= Square(pickNextWaypointDist) || isEndNextAndInSight()) {
        if (IsAtLastWaypoint()) return HasArrivedOriginal(current) ? Arrive() : CalculateApproachVelocity();
        AimAt(path.waypoints[++currentWaypointIndex], current);
    }
    return CalculateApproachVelocity();
}

// The target is put at the character's height, so slopes neither tilt the direction nor add to the
// distance. The arrival checks and OnFrame read these three fields, so aiming comes first.
void LocomotionComponentAPP::AimAt(const Vec3& point, const Vec3& current) {
    targetPoint = {point.x, current.y, point.z};
    targetDirection = targetPoint - current;
    distanceToTargetSqr = glm::dot(targetDirection, targetDirection);
}

Vec3 LocomotionComponentAPP::CalculateApproachVelocity() const {
    // Slows down near the end: with slowdownDistance at 2 and 0.5 left to go, the share is 0.25. A
    // slowdownDistance of 0 means full speed and avoids a division by zero.
    const float share = slowdownDistance > 0 ? Clamp01(RemainingDistance() / slowdownDistance) : 1;
    return Normalize(targetDirection) * speed * share;
}

Vec3 LocomotionComponentAPP::Arrive() {
    // Only the first call reports the arrival, until a new path or straight line clears
    // targetReached.
    if (!std::exchange(targetReached, true)) OnTargetReached();
    return Vec3(0);
}

bool LocomotionComponentAPP::HasPassedTarget() const {
    // Tests the whole stretch since the last frame, so a fast character can't jump over the
    // target: on a move from 0 to 1 with the target at 0.5, the closest point is the target
    // itself.
    const Vec3 closest = GroundPlane::ClosestOnSegment(targetPoint, previousPosition, GetPosition());
    return GetDistSqXZ(closest, targetPoint) <= Square(endReachedDistance);
}

bool LocomotionComponentAPP::HasArrivedOnSightOnly(const Vec3& current) const {
    using namespace AStarPathfindingUtils;
    if (HasPassedTarget()) return true;
    const bool isNear = distanceToTargetSqr < Square(pickNextWaypointDist);
    // If a wall is in between, the character can't get any nearer to the destination.
    if (doStraightLineMode || IsAtLastWaypoint()) return isNear && !IsVisible(targetPoint, current, Simulator());
    if (!NavigationRoot::Active()) return false;

    // The last waypoint was handled above, so index + 1 exists. Obstacles for the second query are
    // gathered only when near, the one case that uses it.
    const Vec3& waypoint = path.waypoints[currentWaypointIndex + 1];
    const Vec3 next(waypoint.x, current.y, waypoint.z);
    NavMeshQueryInput queries[] = {{next, current}, {next, targetPoint}};
    const ScratchObstacles obstacles;
    CalculateNavMeshQueryObstacles({queries, isNear ? 2u : 1u}, obstacles.list, Simulator(), true);
    if (IsVisible(queries[0], obstacles.list, Simulator())) return true;
    // Walking up to this waypoint wouldn't bring the next one into sight either.
    return isNear && !IsVisible(queries[1], obstacles.list, Simulator());
}

bool LocomotionComponentAPP::HasArrivedOriginal(const Vec3& current) const {
    if (HasPassedTarget()) return true;
    if (!rvoController) return false;
    const float reach = rvoController->radius + rvoController->obstacleTimeHorizon;
    if (distanceToTargetSqr > Square(reach)) return false;
    // If the mesh ends within reach ahead, the character can't get closer and has arrived.
    // TurnOnAvoidance(false) sets obstacleTimeHorizon to 0, which shrinks the reach to the radius.
    return !AStarPathfindingUtils::IsPointOnNavMesh(current + Normalize(targetDirection) * reach, Simulator());
}

// Facing

void LocomotionComponentAPP::LookAtPosition(std::optional<Vec3> lookAt, bool clearWhenAligned) {
    if (isAlreadyBeingRotated) return;
    lookAtPosition = lookAt;
    clearLookAtPositionWhenAligned = clearWhenAligned;
}

void LocomotionComponentAPP::ClearLookAtPosition() {
    if (!isAlreadyBeingRotated) lookAtPosition.reset();
}

bool LocomotionComponentAPP::RotateTowards(const Vec3& direction) {
    SceneObject& object = GetSceneObject();
    // Characters only yaw: a goal above or below them would never be reached.
    const Quat goal = LookRotation(GroundPlane::Flatten(direction));
    const float angle = Angle(object.GetRotation(), goal);
    if (angle <= 1) return true;
    // Turns by a share of the remaining angle, which gets smaller below 15. At angularSpeed 4 and
    // a delta of 0.02, an angle of 30 gives 1 * 0.08, a turn of 2.4, and an angle of 7.5 gives 0.5
    // * 0.08, a turn of 0.3.
    const Quat turned = Slerp(object.GetRotation(), goal, Clamp01(angle / 15) * angularSpeed * GetClock().delta);
    object.SetAngles({0, ToEuler(turned).y, 0});
    return false;
}

}  // namespace game
