#pragma once

#include "characters/cameras/CameraLerp.h"
#include "characters/cameras/GameCameraBehavior.h"

namespace game {

/// The interface through which the fighters' moves control the battle's camera. Implemented by a component on the main
/// camera's object.
class ICombatCamera {
public:
    /// Null if the main camera has none.
    static ICombatCamera* Find();

    /// True if moves of that side may control the camera.
    virtual bool AllowsMotion(bool isOpponentSide) const = 0;
    /// Leaves the idle path and the follow camera for a named motion.
    virtual void PlayMotion(const CameraTargets& targets, GameCameraParams* params, CameraLerp* lerp) = 0;
    /// Takes the lerp over, and destroys it after the motion.
    virtual void BlendCurrentCamera(const CameraTargets& targets, float distOffset, float pitchOffset, float yawOffset,
                                    float heightOffset, CameraLerp* lerp) = 0;
    virtual void OnIdleCamera() = 0;
    /// Drops the motions that frame the target.
    virtual void CheckUnregisterTarget(const SceneObject* target) = 0;

protected:
    ~ICombatCamera() = default;
};

}  // namespace game
