#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

namespace game {

ENUM(HeightLock, Unlocked = 0, Locked = 1, LockedToGround = 2)

/// Makes an effect follow another object with the offset it had when it was attached, or pins axes of its position.
class AttachTransform : public Component {
    DESCRIBE(AttachTransform, Component)
public:
    /// The owner calls UpdateAttachment, when the order within a frame matters.
    bool UpdateManually = false;

    static AttachTransform& Attach(SceneObject& target, SceneObject& attachment, bool flipped = false,
                                   bool lockRotation = false, bool lockX = false,
                                   HeightLock lockY = HeightLock::Unlocked, bool lockZ = false);
    /// Pins axes of an object that moves with its parent, from the next step on.
    static AttachTransform& LockPosition(SceneObject& target, bool lockX, HeightLock lockY, bool lockZ);
    static void Detach(SceneObject& target);
    /// The world height of LockedToGround.
    static void SetGroundHeight(float height);

    /// True if the character was mirrored when this was attached.
    bool IsFlipped() const { return _flipped; }
    void UpdateAttachment();

    void OnLateFrame() override;

private:
    Ref<SceneObject> _attachment;
    bool _flipped = false;
    bool _lockRotation = false;
    bool _lockXOffset = false;
    HeightLock _lockYOffset = HeightLock::Unlocked;
    bool _lockZOffset = false;
    Vec3 _startChildPosition{0};
    Vec3 _startChildWorldPosition{0};
    Quat _startChildRotation{1, 0, 0, 0};
};

}  // namespace game
