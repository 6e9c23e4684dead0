/*
 * Moves the pixie in two stages. Each frame, the style gives a target: an offset beside the
 * followed character's head, shortened at walls, or a point on a path. A smoothed point,
 * lastLerpPosition, approaches this target at a fixed speed, and the pixie then covers a share of
 * its distance to that point. Setters only record the new style or object and raise
 * targetPositionChanged, which OnFrame uses once and clears.
 */
#include "dungeon/cinematics/LocomotionComponentPixie.h"

#include "characters/cameras/CameraBase.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/contacts/Cast.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"
#include "shell/util/geometry/GeometryUtils.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(LocomotionComponentPixie, drawDebug, groundPlaneDistanceNormal, cameraRelativeAngle,
                 groundPlaneDistanceLeading, aboveHeadHeight, springStrength, pathFollowDistance)

/// The pixie's radius for detecting walls.
constexpr float kBodyRadius = 0.4f;
// HasArrivedOnPath compares squares, so this distance is squared there, which saves a square root.
constexpr float kArrivalDistance = 0.05f;

void LocomotionComponentPixie::SetObjectTofollow(SceneObject* object) {
    if (!object) return;
    follow = object;
    TrySetHUDAnchor();
}

void LocomotionComponentPixie::TrySetHUDAnchor() {
    hudAnchor = follow ? follow->FindPath(HUDAnchor) : nullptr;
}

void LocomotionComponentPixie::SetLocomotionStyle(PixieLocomotionStyle value) {
    // Setting the same style again doesn't count as a change, so callers may repeat it in every
    // frame.
    if (value != style) targetPositionChanged = true;
    style = value;
}

void LocomotionComponentPixie::SetPointAtLocomotion(SceneObject* object) {
    if (!object) return;
    SetLocomotionStyle(PixieLocomotionStyle::pointAt);
    if (pointAt != object) targetPositionChanged = true;
    pointAt = object;
}

// A path of several points starts with the second one as target; with a single point, min(1, 0)
// selects index 0, so the index stays valid.
bool LocomotionComponentPixie::SetFollowPathLocomotion(const std::vector<Vec3>& newPath) {
    path = newPath;
    if (path.empty()) return false;
    // The first point is where the path starts.
    positionOnPath = std::min<size_t>(1, path.size() - 1);
    SetLocomotionStyle(PixieLocomotionStyle::leading);
    return true;
}

bool LocomotionComponentPixie::HasArrivedOnPath() const {
    // Only the ground plane counts, because the pixie flies at head height and not at the height
    // of the path. The index must have reached the last point, so a path that passes its own end
    // early doesn't count as finished.
    return !path.empty() && positionOnPath == path.size() - 1 &&
           GameUtils::GetDistSqXZ(path.back(), GetSceneObject().GetPosition()) < kArrivalDistance * kArrivalDistance;
}

void LocomotionComponentPixie::ResetLocomotion() {
    if (style == PixieLocomotionStyle::leading) return;
    lastLerpPosition = OffsetCollisionDetection(CalculateTargetOffset());
    // With a distance of 0, the smoothed point stays on the target in the next frames, until the
    // style or the pointed object changes.
    lastLerpDistance = 0;
    GetSceneObject().SetPosition(lastLerpPosition);
}

void LocomotionComponentPixie::OnEnabled() {
    EventManager::AddListener(this, &LocomotionComponentPixie::OnLevelStart);
}

void LocomotionComponentPixie::OnDisabled() {
    EventManager::RemoveListener(this, &LocomotionComponentPixie::OnLevelStart);
}

void LocomotionComponentPixie::OnFrame() {
    if (style == PixieLocomotionStyle::leading) {
        Vec3 target = CalculateTargetPositionOnPath();
        // The height of the path's points is ignored; the pixie keeps the height of the followed
        // character's head.
        target.y = CalculatePositionAboveHead().y;
        LerpToTargetPosition(target, false);
    } else {
        // After a change the new target may be far away, so the distance may grow for this one
        // frame. Otherwise the smoothed point would jump close to the new target instead of flying
        // there.
        LerpToTargetPosition(OffsetCollisionDetection(CalculateTargetOffset()), !targetPositionChanged);
    }
    SpringToTargetPosition();
    // Cleared only after the smoothing above has used it.
    targetPositionChanged = false;
}

void LocomotionComponentPixie::LerpToTargetPosition(const Vec3& target, bool reduceDistance) {
    float distance = glm::distance(target, lastLerpPosition);
    // While the player runs away, the point doesn't move farther away than before.
    if (reduceDistance && distance > lastLerpDistance) {
        // Moves the point along with the target, keeping its direction. Example: with a last
        // distance of 2, a target now 3 away, a speed of 5 and a frame of 0.1 s, the point is put
        // at 2 from the target, moves 0.5 closer, and 1.5 is stored.
        lastLerpPosition = target + Normalize(lastLerpPosition - target) * lastLerpDistance;
        distance = lastLerpDistance;
    }
    lastLerpPosition = MoveTowards(lastLerpPosition, target, lerpSpeed * GetClock().delta);
    lastLerpDistance = std::max(distance - lerpSpeed * GetClock().delta, 0.0f);
}

void LocomotionComponentPixie::SpringToTargetPosition() {
    if (!follow) return;
    const Vec3 position = GetSceneObject().GetPosition();
    // With a strength of 2.5 and a frame of 0.1 s, the pixie covers a quarter of the remaining
    // distance. The limit of 1 keeps it from overshooting when a frame takes longer than 0.4 s.
    const float share = std::min(springStrength * GetClock().delta, 1.0f);
    GetSceneObject().SetPosition(position + (lastLerpPosition - position) * share);
}

Vec3 LocomotionComponentPixie::CalculateTargetOffset() {
    if (!follow) return Vec3(0);
    if (style == PixieLocomotionStyle::pointAt && pointAt) {
        const Vec3 toObject = GameUtils::SubXZ(pointAt->GetPosition(), follow->GetPosition());
        groundDirection = Normalize(toObject);
        // The pixie never goes beyond the object: with a normal distance of 3.5, an object 2 away
        // gives an offset of 2, and one 10 away gives 3.5.
        return groundDirection * std::min(glm::length(toObject), groundPlaneDistanceNormal);
    }
    // A zero offset puts the target at the character's head. This also applies to pointAt when its
    // object is null.
    if (style != PixieLocomotionStyle::cameraRelative) return Vec3(0);
    UpdateCameraGroundLeft();
    return groundDirection * groundPlaneDistanceNormal;
}

void LocomotionComponentPixie::UpdateCameraGroundLeft() {
    // The main camera is looked up only until a CameraBase has been found; from then on the stored
    // one is used.
    const Camera* main = camera ? nullptr : Camera::GetMain();
    if (main) camera = main->GetSceneObject().Get<CameraBase>();
    // Without a camera, groundDirection keeps its last value, so the offset is still usable.
    if (!camera) return;
    const Vec3 left = camera->GetGameCameraOrientation() * -worldRight;
    // The height is removed before normalizing, and the rotation is around the vertical axis, so
    // the direction stays on the ground plane with length 1.
    groundDirection = AngleAxis(cameraRelativeAngle, worldUp) * Normalize(Vec3(left.x, 0, left.z));
}

Vec3 LocomotionComponentPixie::OffsetCollisionDetection(const Vec3& offset) {
    const Vec3 head = CalculatePositionAboveHead();
    const Vec3 direction = Normalize(offset);
    float distance = glm::length(offset);
    const Cast flight{
        .ray = {head, direction}, .distance = distance, .layers = GetLayerMask({"Obstacle"}), .radius = kBodyRadius};
    // The cast sweeps a sphere of the pixie's radius from the head, so the hit distance is how far
    // the pixie can fly. An offset of 3.5 with a hit at 2 becomes 2; without a hit it stays as it
    // is.
    if (const auto wall = flight.FindFirst()) distance = std::clamp(wall->distance, 0.0f, distance);
    return head + direction * distance;
}

Vec3 LocomotionComponentPixie::CalculatePositionAboveHead() {
    if (!follow) return Vec3(0);
    // The anchor is searched for again as long as it is missing. Until then the top of the
    // rendered bounds serves as the head, and without bounds the character's own position.
    if (!hudAnchor) TrySetHUDAnchor();
    Vec3 position = follow->GetPosition();
    if (hudAnchor) {
        position.y = hudAnchor->GetPosition().y;
    } else if (const auto bounds = GameUtils::CalculateRenderBounds(follow.Get())) {
        position.y = bounds->Max().y;
    }
    return position + worldUp * aboveHeadHeight;
}

Vec3 LocomotionComponentPixie::CalculateTargetPositionOnPath() {
    if (path.empty()) return Vec3(0);
    const Vec3 position = GetSceneObject().GetPosition();
    // The index only moves forward, so the pixie doesn't turn back to points it has passed.
    // Example: with a distance of 4 and points 3 and 8 away, the first is skipped and the second
    // becomes the target.
    for (; positionOnPath < path.size(); ++positionOnPath) {
        if (GameUtils::GetDistSqXZ(path[positionOnPath], position) > GameUtils::Square(pathFollowDistance))
            return path[positionOnPath];
    }
    // All remaining points are near. The index returns from the end of the list to the last point,
    // which keeps it valid and is what HasArrivedOnPath looks for.
    positionOnPath = path.size() - 1;
    return path.back();
}

}  // namespace game
