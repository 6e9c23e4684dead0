#pragma once

#include "characters/cameras/CameraFraming.h"
#include "characters/cameras/CameraParams.h"
#include "engine/scene/SceneObject.h"

namespace game {

class CameraBase;

using CameraTargets = std::vector<Ref<SceneObject>>;

/// A component of a fighter, for framings that are mirrored with the side that the fighter attacks.
class IAttackSide {
public:
    virtual bool IsAttackingRightSide() const = 0;

protected:
    ~IAttackSide() = default;
};

/// Frames a set of targets by its parameters. Without parameters, uses the global tuning and the camera's zoom, as the
/// game camera does.
class GameCameraBehavior {
public:
    GameCameraBehavior() = default;
    /// Starts at the ideal pose for the targets.
    GameCameraBehavior(CameraTargets targets, GameCameraParams* parameters, const CameraBase& playerCamera);

    GameCameraParams* Params() const { return params.Get(); }
    void SetTargets(CameraTargets list) { targets = std::move(list); }
    bool IsGameCamera() const { return !params || params->gameCamera; }
    bool IsFocusingTarget(const SceneObject* object) const;

    const CameraFraming& GetFraming() const { return framing; }
    const Vec3& GetLookAt() const { return framing.lookAt; }
    const Quat& GetRotation() const { return framing.rotation; }
    float GetDistFromLookAt() const { return framing.distFromLookAt; }
    Vec3 GetPosition() const { return framing.CalculatePosition(); }
    /// Moves the look-at point along.
    void SetPosition(const Vec3& position) { framing.lookAt += position - GetPosition(); }
    /// Rotates the camera around the look-at point.
    void SetRotation(const Quat& rotation) { framing.rotation = rotation; }

    /// Moves one frame's step towards the ideal pose for the targets.
    void Update(const CameraBase& playerCamera) {
        LerpGameCameraToPositionAndRotation(CalculateTargetPosition(), playerCamera);
    }
    void LerpGameCameraToPositionAndRotation(const Vec3& targetPoint, const CameraBase& playerCamera);
    void SetGameCameraPositionAndRotation(const Vec3& targetPoint, const CameraBase& playerCamera);
    /// The centre of the targets; the origin if there are none.
    Vec3 CalculateTargetPosition() const;
    CameraFraming CalculatePerfectPositionAndRotation(const Vec3& targetPoint, float zoom) const;

    /// True if the two frame the same targets in the same way.
    static bool AreInputParametersEqual(const GameCameraBehavior* a, const GameCameraBehavior* b);
    static bool AreInputParametersEquivalent(const GameCameraBehavior& a, const GameCameraBehavior& b);
    static bool AreInputTargetListsEquivalent(const GameCameraBehavior& a, const GameCameraBehavior& b);

private:
    struct Offsets {
        float vertical;
        float distance;
        float tilt;
    };

    bool UsesTargetSpace() const { return params && params->useTargetLocalSpace; }
    Offsets CalculateOffsets(float zoom) const;
    /// From the target towards the camera.
    Vec3 CalculatePerfectNormalizedGroundPlaneOffset() const;
    static Quat CalculatePerfectGroundPlaneRotation(const Vec3& direction) {
        return LookRotation(Normalize(direction));
    }
    void RestrictCameraDistance(const Vec3& targetPoint, Vec3& position) const;
    /// The intersection of the line of sight with the vertical plane through the target that faces the camera.
    static Vec3 CalculateLookAt(const Vec3& targetPoint, const Vec3& position, const Quat& rotation);

    CameraFraming framing{.distFromLookAt = 1};
    CameraTargets targets;
    Ref<GameCameraParams> params;
};

}  // namespace game
