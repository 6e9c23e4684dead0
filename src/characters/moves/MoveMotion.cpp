/*
 * Places the character after the animator has moved, either by root motion or at a point computed
 * from a curve of remaining distance. WalkTo and JumpTo fill the motion state, and
 * UpdateCurrentMoveState reads it on each onMoved callback. SetFreezeLocation changes only an
 * existing state, and starting a walk or jump clears the freeze, so it has to be called
 * afterwards.
 */
#include "characters/moves/MoveMotion.h"

#include "characters/moves/MoveController.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE_MEMBERS(MoveMotion)

void MoveMotion::OnCreated() {
    myAnimator = &GetSceneObject().GetOrAdd<Animator>();
    myAnimator->onMoved.Add(this, &MoveMotion::UpdateCurrentMoveState);
}

void MoveMotion::WalkTo(const Vec3& walkDestination, const Curve& distanceCurve, float scale) {
    MoveMotionState& state = currentMotionState.emplace();
    state.kind = Kind::Walk;
    state.destination = walkDestination;
    state.toDestinationNormalized = Normalize(GetSceneObject().GetPosition() - walkDestination);
    state.distanceToDestination = distanceCurve;
    state.curveScale = scale;
}

void MoveMotion::JumpTo(const Vec3& jumpDestination, const Curve& distanceCurve, float scale,
                        const Vec3& destinationOffset, float exitFrame) {
    // Must come first, because it replaces the whole state and would wipe the jump's own fields.
    WalkTo(jumpDestination, distanceCurve, scale);
    currentMotionState->kind = Kind::Jump;
    currentMotionState->distanceToDestinationOffset = destinationOffset;
    currentMotionState->exitFrame = exitFrame;
}

void MoveMotion::SetFreezeLocation(bool freeze) {
    if (currentMotionState) currentMotionState->freezeLocation = freeze;
}

Vec3 MoveMotion::MoveMotionState::GetPosition(float frame, const Vec3& rootPosition) const {
    // The offset's length is taken off the curve. With scale 1 and an offset of length 1, a curve
    // value of 5 gives 4 along the direction; at 1 the character is at the destination plus the
    // offset.
    const float distance =
        curveScale * (distanceToDestination.Evaluate(frame) - glm::length(distanceToDestinationOffset));
    Vec3 position = destination + toDestinationNormalized * distance + distanceToDestinationOffset;
    if (kind == Kind::Jump) position.y = rootPosition.y;
    return position;
}

void MoveMotion::UpdateCurrentMoveState() {
    if (!IsEnabled()) return;
    SceneObject& object = GetSceneObject();
    const auto* controller = object.Get<MoveController>();
    if (!controller || !controller->CurrentMove() || !currentMotionState) return myAnimator->ApplyRootMotion();
    if (!controller->IsShowingCurrentState()) return;

    const MoveMotionState& state = *currentMotionState;
    if (IsNormal() && !state.freezeLocation) return myAnimator->ApplyRootMotion();
    const Vec3 rootPosition = myAnimator->GetRootPosition();
    // Set before the freeze check, so that a frozen character still turns.
    object.SetRotation(myAnimator->GetRootRotation());
    if (state.freezeLocation) return;

    // A travelling move stays at its destination instead of wrapping around.
    const float time = std::min(controller->GetCurrentStateInfo().normalizedTime, 1.f);
    const float frame = controller->NormalizedTimeToFrame_Wrapped(time);
    object.SetPosition(state.GetPosition(frame, rootPosition));
    // With an exit frame of 20, frame 20 still follows the curve and 20.5 ends the jump. This
    // stays last because it replaces what state refers to.
    if (state.exitFrame != -1 && state.exitFrame < frame) ToNormalState();
}

}  // namespace game
