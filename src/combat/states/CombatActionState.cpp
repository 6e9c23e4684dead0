/*
 * Keeps a fighter in one action state at a time and gives the states their shared services:
 * switching, reactions to blows, the way home, turning and animation timing. Changes of state go
 * through SwitchState, where IsEnd decides whether the state being left is stopped first.
 * HandOverTo sets that flag beforehand to keep the fighter where it is, while the default
 * reactions don't. Timing rests on NormalizedTime, which PlayMoveState uses as the starting point
 * and HasPlayed then updates.
 */
#include "combat/states/CombatActionState.h"

#include "characters/moves/Move.h"
#include "combat/fighter/Combatant.h"
#include "combat/states/AirStates.h"
#include "combat/states/GroundStates.h"
#include "combat/states/HitActionState.h"
#include "combat/states/KnockBackStates.h"
#include "combat/states/PoseStates.h"
#include "combat/states/WalkStates.h"
#include "core/runtime/Debug.h"
#include "engine/base/text/Text.h"
#include "engine/frame/Clock.h"

namespace game {

namespace Debug = QZ::Debug;

Combatant& CombatActionState::Fighter() const {
    return *m_combatant;
}

SceneObject& CombatActionState::Body() const {
    return Fighter().GetSceneObject();
}

MoveController& CombatActionState::Moves() const {
    return Fighter().GetMoveController();
}

float CombatActionState::StateTime() const {
    return float(GetClock().time - m_startTime);
}

// Cuts the namespace off the dynamic type's name: "game::HitActionState" gives "HitActionState".
// Without a colon, rfind returns npos, and npos + 1 wraps to 0, which keeps the whole name.
std::string CombatActionState::GetClassName() const {
    const std::string name = NameOfType(typeid(*this));
    return name.substr(name.rfind(':') + 1);
}

void CombatActionState::Init(Combatant& combatant) {
    m_combatant = &combatant;
    m_startPosition = Body().GetPosition();
    m_startRotation = Body().GetRotation();
    m_startTime = GetClock().time;
}

// Resets only the fields of this base class; those of a derived state keep their values until its
// Init sets them. The assignment leaves shared_from_this working.
void CombatActionState::CleanUp() {
    *this = CombatActionState();
}

void CombatActionState::Stop() {
    // Set before the switch to ready below, or SwitchState would call Stop again without end.
    IsEnd = true;
    Fighter().ResetRotation();
    Fighter().ResetPosition();
    SwitchToReady(false);
}

// A state that hasn't ended passes through ready first, because Stop makes a nested switch; the
// requested state then replaces it. The two shared pointers keep both states alive when the
// fighter drops its reference. Switching to the current state only logs a warning and restarts it.
void CombatActionState::SwitchState(CombatActionState& next_state) {
    const auto keepAlive = shared_from_this();
    const auto next = next_state.shared_from_this();
    Combatant& fighter = Fighter();
    if (!IsEnd) Stop();
    if (fighter.ActionState == next)
        Debug::LogWarning("CombatActionState.SwitchState: switch same action ? {0}", next->GetClassName());
    fighter.ActionState = next;
    // A state that restarts itself has just been marked by its own Stop.
    next->IsEnd = false;
    // Comes last, because Start may itself switch onward, as the rise does when it is already at
    // the top. Anything set on the fighter after this would overwrite that newer state.
    next->Start();
}

void CombatActionState::HandOverTo(CombatActionState& next_state) {
    // A state that begins anew would keep the turn toward its first attacker.
    if (&next_state == this) Fighter().ResetRotation();
    IsEnd = true;
    SwitchState(next_state);
}

void CombatActionState::SwitchToReady(bool autoCrossFade) {
    SwitchState(Fighter().GetActionState<ReadyActionState>().SetAutoCrossFade(autoCrossFade));
}

void CombatActionState::TransitionToBlock(const ReactionEffectEvent&) {
    LeaveForReaction(Fighter().GetActionState<BlockActionState>());
}

void CombatActionState::TransitionToHit(const ReactionEffectEvent&) {
    LeaveForReaction(Fighter().GetActionState<HitActionState>());
}

void CombatActionState::TransitionToBack(const ReactionEffectEvent&) {
    LeaveForReaction(Fighter().GetActionState<BackStartActionState>());
}

void CombatActionState::TransitionToDown(const ReactionEffectEvent&) {
    LeaveForReaction(Fighter().GetActionState<FallDownActionState>());
}

void CombatActionState::TransitionToLittleFlow(const ReactionEffectEvent&) {
    LeaveForReaction(Fighter().GetActionState<FlowStartActionState>().SetHeight(eHeightType::LITTLE));
}

void CombatActionState::TransitionToLargeFlow(const ReactionEffectEvent&) {
    LeaveForReaction(Fighter().GetActionState<FlowStartActionState>().SetHeight(eHeightType::LARGE));
}

template <class Walk>
void CombatActionState::WalkHome(const char* direction, float distance) {
    // The destination has to be set before SwitchState, which starts the walk at once.
    auto& walk = Fighter().GetActionState<Walk>();
    Debug::LogWarning("TryReturnToOriginPosition: to {4} action, {0} to {1}, delta = {2} > {3}", GetClassName(),
                      walk.GetClassName(), distance, distanceEpsilon, direction);
    walk.DestnationLocation = Fighter().OriginPosition();
    SwitchState(walk);
}

void CombatActionState::TryReturnToOriginPosition() {
    const Vec3 origin = Fighter().OriginPosition();
    const Vec3 position = Body().GetPosition();
    const float height = position.y - origin.y;
    if (height > distanceEpsilon) {
        Debug::LogWarning("TryReturnToOriginPosition: to land action, {0} to {1}, delta = {2} > {3}", GetClassName(),
                          "LandActionState", height, distanceEpsilon);
        return SwitchState(Fighter().GetActionState<LandActionState>().SetHeight(eHeightType::None));
    }

    // Sideways and vertical offsets vanish at once; z is kept so that the remaining distance can
    // be walked.
    Body().SetPosition({origin.x, origin.y, position.z});
    const float way = origin.z - position.z;
    if (height < 0 && std::hypot(height, way) >= distanceEpsilon) return SwitchToReady(false);
    if (std::abs(way) < distanceEpsilon) {
        Fighter().ResetPosition();
        return SwitchToReady(false);
    }
    // A negative product means that home lies behind the fighter, so it backs up without turning.
    // Facing +z at z = 2 with the slot at 0, way is -2 and the product is negative.
    if (Body().GetForward().z * way < 0) WalkHome<BackwardActionState>("backward", std::abs(way));
    else WalkHome<ForwardActionState>("forward", std::abs(way));
}

void CombatActionState::UpdateRotation() {
    if (!IsRotating()) return;
    // The end is checked before time advances, so the full turn is applied once before the turn is
    // cleared. With a duration of 0.5 and steps of 0.2, elapsed runs 0.2, 0.4, 0.5, and the next
    // update ends it.
    if (turn.elapsed >= turn.duration) return EndRotate();
    // Scaling by the animator's speed makes the turn pause while the animation is frozen.
    turn.elapsed = std::min(turn.elapsed + GetClock().delta * Fighter().GetAnimator().speed, turn.duration);

    float progress = turn.elapsed / turn.duration;
    const Curve& easing = Fighter().myRotationSCurve;
    if (!easing.Keys().empty()) progress = easing.Evaluate(progress);
    const Quat rotation = Slerp(turn.from, turn.to, progress);
    if (!std::isnan(rotation.x)) Body().SetLocalRotation(rotation);
}

void CombatActionState::PlayMoveState(AnimatorHash animatorState, float blend) {
    Moves().TransitionTo(MoveState);
    Moves().CrossFade(animatorState, blend, defaultLayer, NormalizedTime);
}

std::optional<float> CombatActionState::ReadAnimatorTime() {
    // The waiting time adds up until CleanUp. Once past the limit, the result is 1, beyond
    // kPlayedTime, so waiting states can finish and the error isn't logged again.
    if (secondsWithoutAnimator > kAnimatorTimeout) return 1;
    const AnimatorState shown = Moves().GetCurrentStateInfo();
    if (Moves().IsShowingCurrentState() && shown.length > 0) return shown.normalizedTime;

    secondsWithoutAnimator += GetClock().delta;
    if (secondsWithoutAnimator > kAnimatorTimeout)
        Debug::LogError("The animator of {0} doesn't play {1}; {2} ends without it", Fighter().myName(),
                        Moves().GetCurrentAnimHash().GetText(), GetClassName());
    return std::nullopt;
}

bool CombatActionState::HasPlayed(float time, float endTime) {
    const float previous = std::exchange(NormalizedTime, time);
    return time > endTime && previous > endTime;
}

// If the animator state isn't current yet, the whole stretch from NormalizedTime counts at the
// move's own speed. If it is current but the fighter has left the move state, nothing remains.
float CombatActionState::SecondsUntil(float endTime, const MoveEditor::Move* move, AnimatorHash animatorState,
                                      CombatantMoveState moveState) const {
    if (!move) return 0;
    float time = NormalizedTime;
    float speed = move->Speed();
    if (Moves().GetCurrentAnimHash() == animatorState) {
        if (Fighter().GetMoveState() != moveState) return 0;
        if (Moves().IsShowingCurrentState()) {
            // At 0 the animator's reading is ignored, since it may still belong to an earlier run
            // of the same animation.
            if (time > 0) time = std::max(time, Moves().GetCurrentStateInfo().normalizedTime);
            // A frozen animation will go on at the move's speed.
            if (Fighter().GetAnimator().speed > 0) speed = Fighter().GetAnimator().speed;
        }
    }
    // From 0.25 to 1 in a move of 2 seconds at speed 1.5, this gives 0.75 * 2 / 1.5 = 1 second. A
    // time past the end, or a speed of 0, gives 0.
    return speed > 0 ? std::max(endTime - time, 0.f) * move->Length() / speed : 0;
}

}  // namespace game
