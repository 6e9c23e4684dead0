#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace game {

class CameraBase;
struct LevelStartEvent;

ENUM(PixieLocomotionStyle, cameraRelative = 0, pointAt, leading)

/// Lets the guide pixie float beside a character's head, in front of any wall, or fly ahead along a path.
class LocomotionComponentPixie : public Component {
    DESCRIBE(LocomotionComponentPixie, Component)
public:
    static constexpr std::string_view HUDAnchor = "HUDAnchor";

    bool drawDebug = false;
    /// The distance of its resting position from the character, on the ground plane.
    float groundPlaneDistanceNormal = 3.5f;
    /// The angle of the resting position, from the left of the view towards the camera, in degrees.
    float cameraRelativeAngle = -45;
    /// When the pixie is this far ahead, the player starts to follow.
    float groundPlaneDistanceLeading = 6;
    /// Added to the height of the character's head.
    float aboveHeadHeight = -1;
    /// The fraction of the distance to its target that it flies in one second.
    float springStrength = 2.5f;
    /// While leading, it flies to the first point of the path that is farther away than this.
    float pathFollowDistance = 4;

    void SetObjectTofollow(SceneObject* object);
    SceneObject* Follow() const { return follow.Get(); }
    void TrySetHUDAnchor();
    void SetLerpSpeed(float unitsPerSecond) { lerpSpeed = unitsPerSecond; }

    bool IsLocomotionStyle(PixieLocomotionStyle value) const { return style == value; }
    void SetLocomotionStyle(PixieLocomotionStyle value);
    void SetCameraRelativeLocomotion() { SetLocomotionStyle(PixieLocomotionStyle::cameraRelative); }
    void SetPointAtLocomotion(SceneObject* object);
    /// Returns false and changes nothing for an empty path.
    bool SetFollowPathLocomotion(const std::vector<Vec3>& newPath);
    bool HasArrivedOnPath() const;
    /// Moves it to its resting position at once. Does nothing while it leads.
    void ResetLocomotion();

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void OnLevelStart(const LevelStartEvent&) { ResetLocomotion(); }
    void LerpToTargetPosition(const Vec3& target, bool reduceDistance);
    void SpringToTargetPosition();
    /// The offset from the character to the resting position, on the ground plane.
    Vec3 CalculateTargetOffset();
    /// The resting position, moved in front of obstacles.
    Vec3 OffsetCollisionDetection(const Vec3& offset);
    Vec3 CalculatePositionAboveHead();
    Vec3 CalculateTargetPositionOnPath();
    void UpdateCameraGroundLeft();

    Ref<SceneObject> follow;
    Ref<SceneObject> hudAnchor;
    Ref<SceneObject> pointAt;
    Ref<CameraBase> camera;
    /// The direction from the character to the resting position.
    Vec3 groundDirection{1, 0, 0};
    PixieLocomotionStyle style = PixieLocomotionStyle::cameraRelative;
    std::vector<Vec3> path;
    size_t positionOnPath = 0;
    float lerpSpeed = 5;
    Vec3 lastLerpPosition{0};
    float lastLerpDistance = 0;
    /// True if the style or the pointed object has changed since the last frame.
    bool targetPositionChanged = false;
};

}  // namespace game
