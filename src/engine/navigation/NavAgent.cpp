/*
 * Turns a destination into a desired velocity for the simulated agent, and the agent's motion back
 * into the object's position and yaw. A frame step first lets the object follow the agent, so that
 * planning and steering start from the current place. Planning fills the waypoints, and steering
 * uses them up from the front.
 */
#include "engine/navigation/NavAgent.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/navigation/GroundPlane.h"
#include "engine/navigation/NavigationRoot.h"

namespace engine {

using namespace GroundPlane;

DESCRIBE_MEMBERS(NavAgent, speed, angularSpeed, acceleration, radius, height, baseOffset, autoBraking, autoRepath,
                 avoidance, autoTraverseLinks, areaMask)

void NavAgent::SetDestination(const Vec3& point) {
    destination = point;
    isPathPending = true;
}

void NavAgent::Stop() {
    isPathPending = false;
    waypoints.clear();
    // Bypasses the acceleration limit of OnFrame, so the wish to move ends at once.
    agent->desiredVelocity = Vec3(0);
}

float NavAgent::GetRemainingDistance() const {
    float distance = 0;
    Vec3 from = GetSceneObject().GetPosition();
    for (const Vec3& waypoint : waypoints) distance += std::sqrt(DistanceSq(std::exchange(from, waypoint), waypoint));
    return distance;
}

bool NavAgent::Raycast(const Vec3& target) const {
    const NavigationRoot* root = NavigationRoot::Active();
    const NearestNode start = root ? root->GetNearest(GetSceneObject().GetPosition()) : NearestNode();
    // A missing root, graph or node counts as blocked. The nudge moves the start off the node's
    // edge, since Linecast reports an exit at once if the node doesn't contain the start.
    return !start.node || root->GetGraph()->Linecast(start.Nudged(0.01f), target, *start.node);
}

void NavAgent::OnFrame() {
    if (!agent.Join()) return;
    FollowAgent();
    const bool isPathStale = !waypoints.empty() && plannedRevision != NavigationRoot::Active()->GetRevision();
    if (isPathPending || (autoRepath && isPathStale)) Plan();

    agent->radius = radius;
    agent->height = height;
    agent->maxSpeed = speed;
    agent->neighbourDist =
        avoidance == AvoidanceQuality::None ? 0 : radius * (avoidance == AvoidanceQuality::Low ? 3 : 6);
    const Vec3 wanted = Steer();
    // With an acceleration of 8 and a frame of 0.02 seconds, the desired velocity changes by at
    // most 0.16.
    agent->desiredVelocity = MoveTowards(agent->desiredVelocity, wanted, acceleration * GetClock().delta);
}

void NavAgent::FollowAgent() {
    SceneObject& object = GetSceneObject();
    // True when somebody else has moved the object, and in the first frame, when placedAt is still
    // empty. The agent then jumps to the object.
    if (placedAt != object.GetPosition()) agent->position = object.GetPosition() - worldUp * baseOffset;
    const NearestNode ground = NavigationRoot::Active()->GetNearest(agent->position);
    if (ground.node) agent->position.y = ground.clampedPosition.y;
    object.SetPosition(agent->position + worldUp * baseOffset);
    placedAt = object.GetPosition();

    if (agent->velocity == Vec3(0)) return;
    const float yaw = object.GetAngles().y;
    const float turn = DeltaAngle(yaw, ToEuler(LookRotation(agent->velocity)).y);
    object.SetAngles({0, yaw + MoveTowards(0, turn, angularSpeed * GetClock().delta), 0});
}

void NavAgent::Plan() {
    const NavigationRoot& root = *NavigationRoot::Active();
    isPathPending = false;
    plannedRevision = root.GetRevision();
    waypoints.clear();
    if (root.GetGraph()) waypoints = root.GetGraph()->FindPath(agent->position, destination, radius).waypoints;
    // The first waypoint is the start of the path, where the agent already stands.
    if (!waypoints.empty()) waypoints.erase(waypoints.begin());
}

Vec3 NavAgent::Steer() {
    while (waypoints.size() > 1 && !Raycast(waypoints[1])) waypoints.erase(waypoints.begin());
    const float step = speed * GetClock().delta;
    // The reach grows with the step, so that a fast agent doesn't jump past a waypoint and turn
    // back. At speed 3.5 and 0.02 seconds it is 0.07.
    const float reach = autoBraking && waypoints.size() == 1 ? 0.05f : std::max(step, 0.05f);
    if (!waypoints.empty() && DistanceSq(agent->position, waypoints[0]) < reach * reach)
        waypoints.erase(waypoints.begin());
    if (waypoints.empty()) return Vec3(0);

    float pace = speed;
    if (autoBraking) {
        const float remaining = GetRemainingDistance();
        // The root is the speed from which the agent can still brake in time: with acceleration 8
        // and 0.25 left, it is 2. The last limit keeps one frame from overshooting, and its 0.001
        // avoids a division by zero while the clock stands still.
        pace =
            std::min({pace, std::sqrt(2 * acceleration * remaining), remaining / std::max(GetClock().delta, 0.001f)});
    }
    return Normalize(Flatten(waypoints[0] - agent->position)) * pace;
}

}  // namespace engine
