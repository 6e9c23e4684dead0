#pragma once

#include "core/Names.h"
#include "engine/base/maths/Curve.h"
#include "engine/stage/animation/Animator.h"

#include <optional>

namespace game {

/// Moves the character each time its animator has evaluated a frame: by the clip's root motion or, during a walk or
/// jump, along a curve towards a destination. A change of the current move ends a walk or jump.
class MoveMotion : public Component {
    DESCRIBE(MoveMotion, Component)
public:
    void ToNormalState() { currentMotionState.emplace(); }
    /// The curve has the remaining distance at each frame of the clip.
    void WalkTo(const Vec3& walkDestination, const Curve& distanceCurve, float scale);
    /// The height is that of the clip. The jump ends after the exit frame; -1 means never.
    void JumpTo(const Vec3& jumpDestination, const Curve& distanceCurve, float scale, const Vec3& destinationOffset,
                float exitFrame);

    bool IsNormal() const { return !IsWalking() && !IsJumping(); }
    bool IsWalking() const { return currentMotionState && currentMotionState->kind == Kind::Walk; }
    bool IsJumping() const { return currentMotionState && currentMotionState->kind == Kind::Jump; }
    /// While it is frozen, only the rotation follows the animation.
    void SetFreezeLocation(bool freeze);

    void UpdateCurrentMoveState();

    void OnCreated() override;

private:
    enum class Kind { Normal, Walk, Jump };
    struct MoveMotionState {
        MoveMotionState() {}

        Kind kind = Kind::Normal;
        bool freezeLocation = false;
        Vec3 destination{0};
        /// From the destination back to the start.
        Vec3 toDestinationNormalized{0};
        Curve distanceToDestination;
        float curveScale = 1;
        Vec3 distanceToDestinationOffset{0};
        float exitFrame = -1;

        Vec3 GetPosition(float frame, const Vec3& rootPosition) const;
    };

    Ref<Animator> myAnimator;
    std::optional<MoveMotionState> currentMotionState;
};

}  // namespace game
