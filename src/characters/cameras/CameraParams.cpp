/*
 * Lists the described members of the camera parameter assets and copies a game camera's parameters
 * into a new asset.
 */
#include "characters/cameras/CameraParams.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(CameraParams)
DESCRIBE_MEMBERS(GameCameraParams, isExpanded, gameCamera, useTargetLocalSpace, distance, pitch, lookAtY, yawOffset,
                 heightOffset, yawFlipped)
DESCRIBE_MEMBERS(CinematicCameraParams, isExpanded, somedummyval)
DESCRIBE_MEMBERS(CameraMotion, isExpanded, cameraLerpOverride, camera)

GameCameraParams& GameCameraParams::Clone() const {
    // Fields are copied one by one, so a new field has to be added here or clones keep its
    // default, as isExpanded does.
    GameCameraParams& clone = Create();
    clone.SetName(GetName() + "(Clone)");
    clone.gameCamera = gameCamera;
    clone.useTargetLocalSpace = useTargetLocalSpace;
    clone.distance = distance;
    clone.pitch = pitch;
    clone.yawOffset = yawOffset;
    clone.heightOffset = heightOffset;
    clone.yawFlipped = yawFlipped;
    return clone;
}

}  // namespace game
