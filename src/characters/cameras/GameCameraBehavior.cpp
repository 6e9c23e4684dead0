/*
 * Works out how a camera frames its targets from the parameters, the global tuning and the zoom.
 * The offsets and a direction on the ground give the position, the position gives the tilt, and
 * the line of sight gives the look-at point. This ideal framing is taken over at once on
 * construction, or approached step by step with the clock. The static comparisons tell whether two
 * behaviours ask for the same view.
 */
#include "characters/cameras/GameCameraBehavior.h"

#include "characters/cameras/CameraBase.h"
#include "characters/cameras/GlobalCameraData.h"
#include "engine/frame/Clock.h"
#include "shell/util/geometry/GeometryUtils.h"

#include <algorithm>

namespace game {

/// The fraction of the distance that is covered per second, and the degrees of rotation per second.
constexpr float kFollowRate = 8;
constexpr float kTurnRate = 45;

GameCameraBehavior::GameCameraBehavior(CameraTargets targets, GameCameraParams* parameters,
                                       const CameraBase& playerCamera)
    : targets(std::move(targets)), params(parameters) {
    SetGameCameraPositionAndRotation(CalculateTargetPosition(), playerCamera);
}

bool GameCameraBehavior::IsFocusingTarget(const SceneObject* object) const {
    return std::ranges::any_of(targets, [&](const auto& target) { return target == object; });
}

Vec3 GameCameraBehavior::CalculateTargetPosition() const {
    return targets.empty() ? Vec3(0) : GameUtils::CalculateBoundsWithOffset(targets).centre;
}

void GameCameraBehavior::SetGameCameraPositionAndRotation(const Vec3& targetPoint, const CameraBase& playerCamera) {
    framing = CalculatePerfectPositionAndRotation(targetPoint, playerCamera.GetZoomDistance());
}

void GameCameraBehavior::LerpGameCameraToPositionAndRotation(const Vec3& targetPoint, const CameraBase& playerCamera) {
    const CameraFraming perfect = CalculatePerfectPositionAndRotation(targetPoint, playerCamera.GetZoomDistance());
    const float seconds = GetClock().delta;
    // Covers a share of what is left, so the camera slows down as it comes near.
    framing.lookAt = Lerp(framing.lookAt, perfect.lookAt, seconds * kFollowRate);
    framing.distFromLookAt = Lerp(framing.distFromLookAt, perfect.distFromLookAt, seconds * kFollowRate);
    const float angle = Angle(framing.rotation, perfect.rotation);
    // Slerp takes a fraction, so this step's degrees are divided by the remaining angle: 0.1
    // seconds allow 4.5 degrees, which is half of 9. An angle of 0 would divide by 0 and takes 1
    // instead.
    framing.rotation = Slerp(framing.rotation, perfect.rotation, angle > 0 ? kTurnRate * seconds / angle : 1);
}

CameraFraming GameCameraBehavior::CalculatePerfectPositionAndRotation(const Vec3& targetPoint, float zoom) const {
    const Offsets offsets = CalculateOffsets(zoom);
    const Vec3 groundOffset = CalculatePerfectNormalizedGroundPlaneOffset();
    Vec3 position = targetPoint + groundOffset * offsets.distance + worldUp * offsets.vertical;
    RestrictCameraDistance(targetPoint, position);

    float tilt = offsets.tilt;
    if (!IsGameCamera()) {
        // Comes on top of the restricted distance. In target space the height offset is already
        // part of the vertical offset.
        if (!UsesTargetSpace()) position.y += params->heightOffset;
        // A camera 3 above and 4 beside the target looks along y = -0.6, which is 36.87 degrees
        // down. The clamp keeps a rounding error beyond 1 from turning asin into NaN.
        const float lookingDown = glm::degrees(std::asin(std::clamp(-Normalize(targetPoint - position).y, -1.f, 1.f)));
        tilt = std::clamp(lookingDown + params->pitch, -90.f, 90.f);
    }
    // The view normally faces against the offset, back to the target: 140 degrees gives a yaw of
    // 320. In target space it faces along the offset's direction, which follows the first target's
    // heading.
    const Quat heading = CalculatePerfectGroundPlaneRotation(UsesTargetSpace() ? groundOffset : -groundOffset);
    const Quat rotation = heading * AngleAxis(tilt, worldRight);

    Vec3 lookAt = CalculateLookAt(targetPoint, position, rotation);
    if (!IsGameCamera() && params->lookAtY != 0) lookAt.y = params->lookAtY;
    return {lookAt, rotation, glm::distance(position, lookAt)};
}

GameCameraBehavior::Offsets GameCameraBehavior::CalculateOffsets(float zoom) const {
    const GlobalCameraData& data = GlobalCameraData::InstanceOrDefaults();
    if (IsGameCamera()) {
        // A zoom of 0 is the close setting and 1 the far one.
        return {Lerp(data.gameCameraCloseVertical, data.gameCameraFarVertical, zoom),
                Lerp(data.gameCameraCloseDist, data.gameCameraFarDist, zoom),
                Lerp(data.gameCameraClosePitch, data.gameCameraFarPitch, zoom)};
    }
    if (UsesTargetSpace()) return {params->heightOffset, params->distance, 0};
    // Just the direction of these offsets matters, because RestrictCameraDistance then applies the
    // distance of the parameters. The tilt is worked out from the position later.
    return {data.gameCameraFarVertical, data.gameCameraFarDist, 0};
}

Vec3 GameCameraBehavior::CalculatePerfectNormalizedGroundPlaneOffset() const {
    float yawOffset = IsGameCamera() ? 0 : params->yawOffset;
    float angle = GlobalCameraData::InstanceOrDefaults().gameCameraAngleDegrees;
    if (UsesTargetSpace() && !targets.empty() && targets[0]) {
        angle = targets[0]->GetAngles().y;
        const auto* fighter = targets[0]->Get<IAttackSide>();
        if (params->yawFlipped && fighter && fighter->IsAttackingRightSide()) yawOffset = -yawOffset;
    }
    // Wraps past a full turn: 350 + 30 becomes 20. An angle of 0 points along z and 90 along x.
    const float radians = glm::radians(std::fmod(angle + yawOffset, 360.f));
    return {std::sin(radians), 0, std::cos(radians)};
}

void GameCameraBehavior::RestrictCameraDistance(const Vec3& targetPoint, Vec3& position) const {
    // The direction is kept and the length replaced. The minimum of 0.01 keeps the camera off the
    // target, where there would be no direction to look in.
    if (!IsGameCamera()) position = targetPoint + Normalize(position - targetPoint) * std::max(0.01f, params->distance);
}

Vec3 GameCameraBehavior::CalculateLookAt(const Vec3& targetPoint, const Vec3& position, const Quat& rotation) {
    Vec3 normal = targetPoint - position;
    // Straight above or below the target there is no horizontal direction to measure along.
    if (!GameUtils::NormalizeXZ(normal)) return targetPoint;
    const Vec3 sight = GameUtils::CalculateForward(rotation);
    const float approach = glm::dot(sight, normal);
    // A line of sight that is vertical or leads away never gets level with the target.
    if (approach < 1e-5f) return targetPoint;
    // The point on the line of sight that is level with the target on the ground. From (0, 10, 0),
    // looking 30 degrees down towards a target at (0, 0, 10), it is about (0, 4.23, 10).
    return position + sight * (glm::dot(targetPoint - position, normal) / approach);
}

bool GameCameraBehavior::AreInputParametersEqual(const GameCameraBehavior* a, const GameCameraBehavior* b) {
    if (a == b) return true;
    return a && b && AreInputParametersEquivalent(*a, *b) && AreInputTargetListsEquivalent(*a, *b);
}

bool GameCameraBehavior::AreInputParametersEquivalent(const GameCameraBehavior& a, const GameCameraBehavior& b) {
    // The same asset is required, so a clone with equal values counts as different.
    if (a.params && b.params) return a.params == b.params;
    // If either has no parameters, they match only as two game cameras.
    return a.IsGameCamera() && b.IsGameCamera();
}

bool GameCameraBehavior::AreInputTargetListsEquivalent(const GameCameraBehavior& a, const GameCameraBehavior& b) {
    if (a.targets.size() != b.targets.size()) return false;
    // The order of the targets doesn't matter.
    return std::ranges::all_of(a.targets, [&](const auto& target) { return b.IsFocusingTarget(target.Get()); });
}

}  // namespace game
