/*
 * Carries a launched fighter through take-off, rise, fall and landing, each state handing over to
 * the next when it ends. The height type travels along by SetHeight, which has to run after Init
 * and before Start, because Init puts it back to LITTLE and Start derives the top of the arc from
 * it. Blows during the fall or a hit in the air branch off to another air state or a fall. A hit
 * in the air ends in the landing, which sends the fighter home.
 */
#include "combat/states/AirStates.h"

#include "combat/fighter/Combatant.h"
#include "combat/states/GroundStates.h"
#include "combat/states/KnockBackStates.h"

namespace game {

using enum MoveEditor::CombatEventType;

// Uses HandOverTo, not the default LeaveForReaction: that would stop a running state and snap the
// fighter to its slot before the blow shows.
template <class Base>
void Airborne<Base>::TransitionToHit(const ReactionEffectEvent&) {
    // This may be the very state that the pool is about to reset.
    const eHeightType height = GetFlowHeight();
    this->HandOverTo(this->Fighter().template GetActionState<FlowHitActionState>().SetHeight(height));
}

template <class Base>
void Airborne<Base>::TransitionToBack(const ReactionEffectEvent&) {
    this->HandOverTo(this->Fighter().template GetActionState<FallBackActionState>());
}

template <class Base>
void Airborne<Base>::TransitionToDown(const ReactionEffectEvent&) {
    this->HandOverTo(this->Fighter().template GetActionState<FallActionState>());
}

// Goes straight to the rise, since the take-off state would first reset the fighter's position.
template <class Base>
void Airborne<Base>::TransitionToLittleFlow(const ReactionEffectEvent&) {
    this->HandOverTo(this->Fighter().template GetActionState<FlowUpActionState>().SetHeight(eHeightType::LITTLE));
}

template <class Base>
void Airborne<Base>::TransitionToLargeFlow(const ReactionEffectEvent&) {
    this->HandOverTo(this->Fighter().template GetActionState<FlowUpActionState>().SetHeight(eHeightType::LARGE));
}

// The member templates are defined in this source file, so a further base class needs its own
// instantiation here.
template class Airborne<FlowActionState>;
template class Airborne<AnimationOnceReactionActionState>;

FlowActionState& FlowActionState::SetHeight(eHeightType height) {
    FlowHeight = height;
    return *this;
}

void FlowActionState::Init(Combatant& combatant) {
    SectionActionState::Init(combatant);
    SetMoveName(flowMoveName);
    FlowHeight = eHeightType::LITTLE;
}

void FlowActionState::Start() {
    SectionActionState::Start();
    InitFlowPoint();
}

void FlowActionState::InitFlowPoint() {
    FlowUpFrame = FrameOf(FlowUpStart);
    FlowTopFrame = FrameOf(FlowDownStart);
    FlowLandFrame = FrameOf(FlowLandStart);
    FlowUpPoint = {0, PointAt(FlowUpFrame).y, 0};
    FlowTopPoint = {0, PointAt(FlowTopFrame).y, 0};
    FlowLandPoint = {0, PointAt(FlowLandFrame).y, 0};
    // With None, or when the stage has no such marker, the top keeps the height that the move
    // itself gives.
    if (FlowHeight == eHeightType::None) return;
    if (const SceneObject* top = FindStageMarker(FlowHeight == eHeightType::LARGE ? "LargeFlow" : "LittleFlow"))
        FlowTopPoint.y = top->GetPosition().y;
}

// Goal and start differ only in y, so the sign of the dot product depends on height alone. From 0
// to a goal of 3, a body at 3.5 gives -0.5 * 3 = -1.5: it has passed.
bool FlowActionState::HasReached(const Vec3& goal, const Vec3& start) const {
    const Vec3 left = goal - Body().GetPosition();
    return glm::dot(left, goal - start) < 0 || glm::length(left) < distanceEpsilon;
}

void FlowStartActionState::Start() {
    FlowActionState::Start();
    EndAt(FlowUpFrame);
    if (!SetupMove()) return;
    Fighter().ResetPosition();
    HideHealthBar();
}

void FlowStartActionState::End() {
    HandOverTo(Fighter().GetActionState<FlowUpActionState>().SetHeight(FlowHeight));
}

void FlowUpActionState::Start() {
    FlowActionState::Start();
    StartAt(FlowUpFrame);
    EndAt(FlowTopFrame);
    if (!SetupMove()) return;
    // A fighter launched again near the top may have no rise left; it falls at once and isn't
    // pulled down to FlowUpPoint.
    if (HasReached(FlowTopPoint, FlowUpPoint)) return End();
    Scale = Stretch(HeightAt(FlowTopFrame) - HeightAt(FlowUpFrame), FlowTopPoint.y - FlowUpPoint.y);
    SetHeightInWorld(FlowUpPoint.y);
}

void FlowUpActionState::UpdateLocation(float frame) {
    // The bracket is 0 at FlowUpFrame, so the rise begins at FlowUpPoint.y with any Scale. With a
    // Scale of 2, a rise of 0.5 in the move lifts the fighter by 1.
    SetHeightInWorld(FlowUpPoint.y + Scale * (HeightAt(frame) - HeightAt(FlowUpFrame)));
}

void FlowUpActionState::End() {
    HandOverTo(Fighter().GetActionState<FlowDownActionState>().SetHeight(FlowHeight));
}

void FlowDownActionState::Start() {
    FlowActionState::Start();
    StartAt(FlowTopFrame);
    EndAt(FlowLandFrame);
    if (!SetupMove()) return;
    if (HasReached(FlowLandPoint, FlowTopPoint)) return End();
    Scale = Stretch(HeightAt(FlowTopFrame) - HeightAt(FlowLandFrame), FlowTopPoint.y - FlowLandPoint.y);
}

void FlowDownActionState::UpdateLocation(float frame) {
    // Measured from the landing, so the fall arrives at FlowLandPoint.y whatever the Scale.
    SetHeightInWorld(FlowLandPoint.y + Scale * (HeightAt(frame) - HeightAt(FlowLandFrame)));
}

void FlowDownActionState::End() {
    HandOverTo(Fighter().GetActionState<LandActionState>().SetHeight(FlowHeight));
}

void LandActionState::Start() {
    FlowActionState::Start();
    StartAt(FlowLandFrame);
    if (SetupMove()) SetHeightInWorld(FlowLandPoint.y);
}

void LandActionState::End() {
    // Must precede the return: SwitchState would otherwise call Stop, which snaps the fighter to
    // its slot instead of letting it walk.
    IsEnd = true;
    TryReturnToOriginPosition();
}

FlowHitActionState& FlowHitActionState::SetHeight(eHeightType height) {
    FlowHeight = height;
    return *this;
}

void FlowHitActionState::Init(Combatant& combatant) {
    Airborne::Init(combatant);
    MoveName = flowHitMoveName;
    FlowHeight = eHeightType::LITTLE;
}

void FlowHitActionState::End() {
    HandOverTo(Fighter().GetActionState<LandActionState>().SetHeight(FlowHeight));
}

}  // namespace game
