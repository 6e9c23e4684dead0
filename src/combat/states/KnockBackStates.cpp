/*
 * Throws a fighter back in depth, bounces it and brings it home. Every state reads the same frames
 * and points in Init, limits itself to its own section and hands over in End:
 * BackStartActionState, FallBackActionState, CollideActionState, ReturnActionState. Flight and
 * return stretch the move's depth curve, so that the fighter meets a "BackWall" marker wherever
 * the stage puts it.
 */
#include "combat/states/KnockBackStates.h"

#include "combat/fighter/Combatant.h"

namespace game {

using enum MoveEditor::CombatEventType;

void BackActionState::Init(Combatant& combatant) {
    SectionActionState::Init(combatant);
    SetMoveName(backMoveName);
    InitBackPoint();
}

void BackActionState::InitBackPoint() {
    BackFrame = FrameOf(BackStart);
    CollideFrame = FrameOf(BackCollideStart);
    ReturnFrame = FrameOf(BackReturnStart);
    BackPoint = PointAt(BackFrame);
    CollidePoint = PointAt(CollideFrame);
    ReturnPoint = PointAt(ReturnFrame);
    // The marker's full position is used for the impact, but the return begins below it at world
    // height 0.
    if (const SceneObject* wall = FindStageMarker("BackWall")) {
        CollidePoint = wall->GetPosition();
        ReturnPoint = {CollidePoint.x, 0, CollidePoint.z};
    }
}

void BackStartActionState::Init(Combatant& combatant) {
    BackActionState::Init(combatant);
    EndAt(BackFrame);
}

void BackStartActionState::Start() {
    BackActionState::Start();
    if (SetupMove()) Fighter().ResetPosition();
}

void BackStartActionState::End() {
    HandOverTo(Fighter().GetActionState<FallBackActionState>());
}

void FallBackActionState::Init(Combatant& combatant) {
    BackActionState::Init(combatant);
    StartAt(BackFrame);
    EndAt(CollideFrame);
}

void FallBackActionState::Start() {
    BackActionState::Start();
    if (!SetupMove()) return;
    // Must be tested before SetDepthInWorld below, which would pull the fighter back to the start
    // of the flight.
    if (IsReachedEndPoint()) return End();
    Scale = Stretch(DepthAt(CollideFrame) - DepthAt(BackFrame), CollidePoint.z - BackPoint.z);
    SetHeightInWorld(BackPoint.y);
    SetDepthInWorld(BackPoint.z);
    HideHealthBar();
}

bool FallBackActionState::IsReachedEndPoint() const {
    const float left = CollidePoint.z - Body().GetPosition().z;
    // The signs differ only past the collide point, on either side of the stage. With a flight
    // from 2 to 6 and the body at 7, -1 * 4 is negative.
    const bool isBeyond = left * (CollidePoint.z - BackPoint.z) < 0;
    return isBeyond || std::abs(left) < distanceEpsilon;
}

void FallBackActionState::UpdateLocation(float frame) {
    // If the curve covers 4 units and the flight needs 6, Scale is 1.5, and 2 units along the
    // curve move the fighter 3. The height stays as Start set it.
    SetDepthInWorld(BackPoint.z + Scale * (DepthAt(frame) - DepthAt(BackFrame)));
}

void FallBackActionState::End() {
    HandOverTo(Fighter().GetActionState<CollideActionState>());
}

void CollideActionState::Init(Combatant& combatant) {
    BackActionState::Init(combatant);
    StartAt(CollideFrame);
    EndAt(ReturnFrame);
}

void CollideActionState::Start() {
    BackActionState::Start();
    // No depth is set: the fighter bounces where the flight left it.
    SetupMove();
}

void CollideActionState::End() {
    HandOverTo(Fighter().GetActionState<ReturnActionState>());
}

void ReturnActionState::Init(Combatant& combatant) {
    BackActionState::Init(combatant);
    StartAt(ReturnFrame);
}

void ReturnActionState::Start() {
    BackActionState::Start();
    if (!SetupMove()) return;
    // Measured from the slot, so the scaled curve starts at ReturnPoint and reaches the slot where
    // its depth becomes 0.
    Scale = Stretch(DepthAt(ReturnFrame), ReturnPoint.z - Fighter().OriginPosition().z);
    SetHeightInWorld(ReturnPoint.y);
    SetDepthInWorld(ReturnPoint.z);
}

void ReturnActionState::UpdateLocation(float frame) {
    SetHeightInWorld(PointAt(frame).y);
    SetDepthInWorld(Fighter().OriginPosition().z + DepthAt(frame) * Scale);
}

void ReturnActionState::End() {
    IsEnd = true;
    TryReturnToOriginPosition();
}

}  // namespace game
