/*
 * Records where an object stands relative to another, or in the world, and rebuilds its position
 * from that in the late frame step or when the owner calls. Attach builds on LockPosition, which
 * sets up the pins and reuses a follower the object already has. Pins are applied after following,
 * so they win over the attachment.
 */
#include "render/effects/AttachTransform.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace game {

DESCRIBE_MEMBERS(AttachTransform)

static Global<float> groundHeight;

AttachTransform& AttachTransform::Attach(SceneObject& target, SceneObject& attachment, bool flipped, bool lockRotation,
                                         bool lockX, HeightLock lockY, bool lockZ) {
    // Comes first, because LockPosition clears the attachment and records the world position for
    // the pins.
    AttachTransform& follower = LockPosition(target, lockX, lockY, lockZ);
    follower._attachment = &attachment;
    // The rotation relative to the attachment; UpdateAttachment multiplies the attachment's later
    // rotation by it to keep the angle between the two.
    follower._startChildRotation = glm::inverse(attachment.GetRotation()) * target.GetRotation();
    follower._startChildPosition = attachment.ToLocal(target.GetPosition());
    follower._flipped = flipped;
    follower._lockRotation = lockRotation;
    follower.UpdateAttachment();
    return follower;
}

AttachTransform& AttachTransform::LockPosition(SceneObject& target, bool lockX, HeightLock lockY, bool lockZ) {
    auto& follower = target.GetOrAdd<AttachTransform>();
    follower._attachment = nullptr;
    follower._startChildWorldPosition = target.GetPosition();
    follower._lockXOffset = lockX;
    follower._lockYOffset = lockY;
    follower._lockZOffset = lockZ;
    return follower;
}

void AttachTransform::Detach(SceneObject& target) {
    auto* follower = target.Get<AttachTransform>();
    if (!follower) return;
    // Disabled as well, since it lives until the end of the frame, and the object may be lent again before that.
    follower->SetEnabled(false);
    Destroy(follower);
}

void AttachTransform::SetGroundHeight(float height) {
    *groundHeight = height;
}

void AttachTransform::UpdateAttachment() {
    SceneObject& object = GetSceneObject();
    // Without an attachment the object's own position is the base, so its free axes keep their
    // present values.
    Vec3 position = _attachment ? _attachment->ToWorld(_startChildPosition) : object.GetPosition();
    if (_attachment && !_lockRotation) object.SetRotation(_attachment->GetRotation() * _startChildRotation);
    if (_lockXOffset) position.x = _startChildWorldPosition.x;
    if (_lockYOffset == HeightLock::Locked) position.y = _startChildWorldPosition.y;
    // Read at each update, so a later SetGroundHeight also moves followers that are attached
    // already.
    if (_lockYOffset == HeightLock::LockedToGround) position.y = *groundHeight;
    if (_lockZOffset) position.z = _startChildWorldPosition.z;
    object.SetPosition(position);
}

void AttachTransform::OnLateFrame() {
    if (!UpdateManually) UpdateAttachment();
}

}  // namespace game
