/*
 * Moves a fighter from a source to a destination while a walk animation plays. Init takes the
 * source and clears the destination, so the destination has to be set after Init and before Start.
 * Start turns the fighter and plays the move; Update then calls Advance each time the animator has
 * a time to give, until it reports the end. End and Stop are virtual, so a subclass adds its own
 * clean-up to each way out.
 */
#include "combat/states/WalkStates.h"

#include "characters/moves/Move.h"
#include "combat/fighter/Combatant.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"
#include "engine/stage/looks/Trail.h"

namespace game {

namespace Debug = QZ::Debug;
using enum CombatantMoveState;

/// Shorter walks leave no trail.
constexpr float kTrailDistance = 3;

void WalkActionState::Init(Combatant& combatant) {
    CombatActionState::Init(combatant);
    SourceLocation = StartPosition();
    DestnationLocation = Vec3(0);
}

// Measures the way covered from the source, not the gap that is left, so overshooting counts as
// arrival: on a way of 5, a fighter 5.2 from the source has arrived.
bool WalkActionState::ArrivedAtDestination() const {
    return glm::distance(SourceLocation, Body().GetPosition()) >
           glm::distance(SourceLocation, DestnationLocation) - distanceEpsilon;
}

bool WalkActionState::StartWalk(const Vec3& facing, AnimatorHash animatorState, const char* moveLabel) {
    // No facing, no turn: a zero vector has no direction to look in.
    if (facing != Vec3(0)) Body().SetRotation(LookRotation(facing));
    if (!ArrivedAtDestination()) {
        if (Moves().GetMoveByState(MoveState)) {
            PlayMoveState(animatorState);
            return true;
        }
        Debug::LogWarning("{0} move not found", moveLabel);
    }
    End();
    return false;
}

void WalkActionState::Update() {
    CombatActionState::Update();
    if (Fighter().GetMoveState() != MoveState) {
        Debug::LogError("move state not match");
        // Returns before Advance, which would otherwise read the depth curve of some other move.
        return Stop();
    }
    const auto time = ReadAnimatorTime();
    if (time && Advance(*time)) End();
}

bool WalkActionState::Advance(float time) {
    const MoveEditor::Move& move = *Fighter().CurrentMove();
    // The curve's last value stands for the whole way. With 30 frames and a curve that ends at 4,
    // time 0.5 reads frame 15; a value of 1 there puts the fighter a quarter of the way along.
    const float wholeDepth = move._zOffsetCurve.Evaluate(move.NumFrames());
    // A move without a depth curve covers the way evenly.
    const float progress =
        wholeDepth != 0 ? move._zOffsetCurve.Evaluate(move.NumFrames() * time) / wholeDepth : Clamp01(time);
    // Computed from the source each time rather than added up, so errors don't pile up over the
    // frames.
    Body().SetPosition(SourceLocation + (DestnationLocation - SourceLocation) * progress);
    return HasPlayed(time);
}

void WalkActionState::End() {
    IsEnd = true;
    SwitchToReady(true);
}

void ForwardActionState::Init(Combatant& combatant) {
    WalkActionState::Init(combatant);
    // Selects the move that StartWalk looks up, and is the state that Update expects the fighter
    // to stay in.
    MoveState = kForward;
}

void ForwardActionState::Start() {
    // A failed start has already run End, which hides the trail; going on could switch it on again
    // with nothing left to hide it.
    if (!StartWalk(DestnationLocation - Body().GetPosition(), MoveController::m_forward_hash, "Forward")) return;
    if (glm::distance(SourceLocation, DestnationLocation) > kTrailDistance) ShowTrail(true);
}

void ForwardActionState::End() {
    ShowTrail(false);
    WalkActionState::End();
}

void ForwardActionState::ShowTrail(bool shown) const {
    SceneObject* trail = Body().FindPath("ForwardTrail");
    // A fighter without a trail object, or with one that lacks the component, walks without it.
    if (trail && trail->Get<Trail>()) trail->SetActive(shown);
}

float ForwardActionState::CalculateLeftTime() const {
    const MoveEditor::Move* move = Moves().GetMoveByState(MoveState);
    if (!move)
        Debug::LogWarning("ForwardActionState.CalculateLeftTime: forward move not found for {0}", Fighter().myName());
    return SecondsUntil(1, move, MoveController::m_forward_hash, MoveState);
}

void BackwardActionState::Init(Combatant& combatant) {
    WalkActionState::Init(combatant);
    MoveState = kBackward;
}

void BackwardActionState::Start() {
    // The reversed difference turns the back to the destination: going from x 0 to x -4 gives a
    // facing of +4.
    StartWalk(Body().GetPosition() - DestnationLocation, MoveController::m_backward_hash, "Backward");
}

float BackwardActionState::CalculateLeftTime() const {
    return SecondsUntil(1, Moves().GetMoveByState(MoveState), MoveController::m_backward_hash, MoveState);
}

void RunActionState::Init(Combatant& combatant) {
    WalkActionState::Init(combatant);
    MoveState = kLocomotion;
    // A speed of the caller's own must therefore be set after Init.
    ResetSpeed();
}

void RunActionState::Start() {
    Direction = Normalize(DestnationLocation - SourceLocation);
    StartWalk(DestnationLocation - Body().GetPosition(), MoveController::m_locomotion_hash, "Run");
}

bool RunActionState::Advance(float time) {
    NormalizedTime = time;
    // At speed 2.5, a frame of 0.02 seconds asks for a step of 0.05. The last step isn't cut to
    // the destination, and the distance covered, not the animation, ends the run.
    Body().Move(Direction * Speed * GetClock().delta);
    return ArrivedAtDestination();
}

}  // namespace game
