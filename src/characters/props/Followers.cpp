/*
 * Two ways to follow another object. TrackAtBase fixes its height once and then overwrites its
 * rotation late in each frame, while TrackParentPosition copies a position plus an offset each
 * frame.
 */
#include "characters/props/Followers.h"

#include "engine/base/Describe.h"
#include "engine/stage/cameras/Camera.h"

namespace game {

DESCRIBE_MEMBERS(TrackAtBase, xRot, yRot, zRot)
DESCRIBE_MEMBERS(TrackParentPosition, parent, offset)

void TrackAtBase::OnCreated() {
    const Vec3 position = GetSceneObject().GetPosition();
    GetSceneObject().SetPosition({position.x, 0.01f, position.z});
}

void TrackAtBase::OnLateFrame() {
    SceneObject& object = GetSceneObject();
    if (!object.GetParent()) return;
    Quat rotation(1, 0, 0, 0);
    if (xRot != 0 || yRot != 0 || zRot != 0) {
        const Camera* camera = Camera::GetMain();
        const float cameraYaw = camera ? camera->GetSceneObject().GetAngles().y : 0;
        // Equals yRot + cameraYaw but for a full turn: 30 with a camera at 90 gives -240, which is
        // 120.
        rotation = FromEuler(xRot, yRot - (360 - cameraYaw), zRot);
    }
    object.SetRotation(rotation);
}

void TrackParentPosition::OnFrame() {
    if (parent) GetSceneObject().SetPosition(parent->GetPosition() + offset);
}

}  // namespace game
