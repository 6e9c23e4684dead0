/*
 * Moves each object through its own agent in the avoidance simulator. In a frame, a position set
 * by other code first becomes a teleport, then settings and desired velocity go to the agent, and
 * finally the agent's position goes back to the object. The callbacks run before and after this
 * exchange. The height follows the ground through a smoothed value, and the same ground queries
 * raise the zone and ground type events.
 */
#include "characters/navigation/RVOController.h"

#include "characters/control/PlayerManager.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/navigation/GroundPlane.h"
#include "engine/navigation/Simulator.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

DESCRIBE_MEMBERS(RVOController, radius, height, maxSpeed, neighbourDist, agentTimeHorizon, obstacleTimeHorizon,
                 radiusAgainstObstacles, agentCollisionType, agentsToCollideWith, locked, mask, ShouldSnapToGround,
                 lockWhenNotMoving, enableRotation, rotationSpeed, wallAvoidForce, wallAvoidFalloff)

/// The fraction of the distance to the ground that is covered per second.
constexpr float kRiseRate = 19.8f;
// Lower than the rise rate, so characters sink more slowly than they climb. In a frame of 0.02 s,
// 25.6% of the gap is covered downwards and 39.6% upwards.
constexpr float kFallRate = 12.8f;

Delegate<void(const IZoneMap::Zone&)>& RVOController::ZoneChangedEvent() {
    static Global<Delegate<void(const IZoneMap::Zone&)>> event;
    return *event;
}

Delegate<void(SceneObject&, const std::string&)>& RVOController::GroundTypeChangedEvent() {
    static Global<Delegate<void(SceneObject&, const std::string&)>> event;
    return *event;
}

void RVOController::Teleport(Vec3 position, bool resetVelocities) {
    if (ShouldSnapToGround) position.y = CalculateGroundHeight(position);
    GetSceneObject().SetPosition(position);
    // Recorded so that the next OnFrame doesn't mistake this move for one by other code and
    // teleport again.
    lastPosition = GetSceneObject().GetPosition();
    agent->position = position;
    if (resetVelocities) {
        agent->desiredVelocity = Vec3(0);
        agent->newVelocity = Vec3(0);
        agent->velocity = Vec3(0);
    }
    didTeleport = true;
    // The smoothing restarts at the new height; otherwise the character would glide there from its
    // old one.
    adjustedY = position.y;
}

Vec3 RVOController::PlaceGameObjectOnTheGround(const Vec3& position) {
    return {position.x, CalculateGroundHeight(position), position.z};
}

float RVOController::CalculateGroundHeight(const Vec3& position) {
    uint32_t layers = 0;
    for (const std::string& name : mask) layers |= GetLayerMask({name});
    const auto ground = GameUtils::CalculateGroundHeight(position, layers);
    if (!ground) return 0;

    SceneObject& object = ground->hit.collider->GetSceneObject();
    if (object.GetLayer() == FindLayer("Ground")) {
        // The zone must be reported first: ReportZone looks for the level root only while no
        // ground is recorded, and ReportGround records it.
        if (PlayerManager::IsLocalPlayer(&GetSceneObject())) ReportZone(position);
        ReportGround(object);
    }
    return ground->height;
}

void RVOController::ReportZone(const Vec3& position) {
    // Searching the scene in every frame would be too slow for the levels that have no zones.
    if (!levelRoot && !lastGroundGO) {
        if (const SceneObject* root = SceneObject::FindInScene("Level Root")) levelRoot = root->Get<IZoneMap>();
    }
    const auto zone = levelRoot ? levelRoot->FindZone(position) : std::nullopt;
    // Outside all zones the last environment is kept, so leaving a zone and entering another of
    // the same environment raises no event.
    if (!zone || zone->environment == lastEnvironmentType) return;
    lastEnvironmentType = zone->environment;
    CorvaneAudio::OnZoneChanged(zone->environment, zone->object.Get());
    ZoneChangedEvent()(*zone);
}

void RVOController::ReportGround(SceneObject& ground) {
    // The object is compared before its tag, which saves the string work while a character stays
    // on one piece of ground. A new piece with the same tag is recorded but raises no event.
    if (lastGroundGO == &ground) return;
    lastGroundGO = &ground;
    const std::string type = ground.GetTag().empty() ? "Unknown" : ground.GetTag();
    if (type == lastGroundType) return;
    lastGroundType = type;
    CorvaneAudio::OnGroundTypeChanged(GetSceneObject(), type);
    GroundTypeChangedEvent()(GetSceneObject(), type);
}

void RVOController::OnFrame() {
    if (!agent.Join()) return;
    SceneObject& object = GetSceneObject();
    // Cleared before the callbacks, so that a teleport by one of them, or by the check below,
    // still skips the ground smoothing in this frame.
    didTeleport = false;
    preUpdate();
    // An empty lastPosition differs from any position, so the first frame always teleports the
    // agent to its object.
    if (lastPosition != object.GetPosition()) Teleport(object.GetPosition());

    if (lockWhenNotMoving) locked = desiredVelocity == Vec3(0);
    // Overwrites only the settings part of the agent. It comes after the choice of locked, so that
    // the choice counts in this frame.
    static_cast<AvoidanceSettings&>(*agent) = *this;
    if (ShouldSnapToGround && !locked && !didTeleport) FollowGround();
    agent->desiredVelocity = desiredVelocity + CalculateWallAvoidance();
    if (agent->position != lastPosition) object.SetPosition(agent->position);
    lastPosition = object.GetPosition();

    if (enableRotation && velocity() != Vec3(0)) {
        // The turn slows down with speeds below 0.2 and is constant above. With a rotationSpeed of
        // 30 and a frame of 0.02 s, a fast character turns by a share of 0.12, one at speed 0.1 by
        // 0.06.
        const float share = GetClock().delta * rotationSpeed * std::min(glm::length(velocity()), 0.2f);
        object.SetRotation(Lerp(object.GetRotation(), LookRotation(velocity()), share));
    }
    positionChanged();
}

void RVOController::FollowGround() {
    const float ground = CalculateGroundHeight({agent->position.x, adjustedY, agent->position.z});
    adjustedY = Lerp(adjustedY, ground, GetClock().delta * (ground >= adjustedY ? kRiseRate : kFallRate));
    agent->position.y = adjustedY;
}

Vec3 RVOController::CalculateWallAvoidance() const {
    // A character that doesn't want to move isn't pushed by walls, and a falloff of 0 never
    // reaches the division below.
    if (wallAvoidForce <= 0 || wallAvoidFalloff <= 0 || desiredVelocity == Vec3(0)) return Vec3(0);
    ObstacleList walls;
    Simulator::Find()->GetStaticAndDynamicObstacles(walls, agent->position, wallAvoidFalloff * wallAvoidFalloff);
    Vec3 drift(0);
    for (const ObstacleEdge* wall : walls) {
        const Vec3 closest = GroundPlane::ClosestOnSegment(agent->position, wall->start, wall->end);
        const Vec3 away = GroundPlane::Flatten(agent->position - closest);
        // The push fades linearly from full strength at the wall to none at the falloff: at a
        // distance of 0.5 with a falloff of 2, it is 0.75. Equal pushes from opposite walls cancel
        // out.
        drift += Normalize(away) * (1 - glm::length(away) / wallAvoidFalloff);
    }
    return drift * wallAvoidForce;
}

}  // namespace game
