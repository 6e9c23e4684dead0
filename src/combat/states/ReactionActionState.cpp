/*
 * Supplies what the reactions to a blow share: the turn toward the sender, the push away from the
 * slot, the choice of move and the test for its end. Start begins the turn and the push, and
 * derived states then call SetupMove. Each Update advances the push and, unless the state is held,
 * passes the animator's time to Follow. A whole move simply ends there, while a section first
 * places the fighter on the move's curves. Sections must call SetMoveName before the other frame
 * methods, which read the move that it stores.
 */
#include "combat/states/ReactionActionState.h"

#include "characters/moves/Move.h"
#include "combat/CombatDriver.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/bars/HealthBar2D.h"
#include "combat/states/CombatEventState.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"

namespace game {

namespace Debug = QZ::Debug;
using enum CombatantMoveState;

void ReactionActionState::Init(Combatant& combatant) {
    CombatActionState::Init(combatant);
    MoveState = kHitReaction;
    // Derived states name their move after this call; a name set earlier is lost.
    MoveName.clear();
    EndNormalizedTime = kPlayedTime;
    Offset = Vec3(0);
    OffsetTime = m_offset_time = 0;
}

void ReactionActionState::Start() {
    TryRotateTowardToSender();
    TryStartOffset();
}

void ReactionActionState::Update() {
    CombatActionState::Update();
    UpdateOffset();
    // Comes before the attack check, because a held fighter may outlast the attack that struck it
    // and would otherwise be stopped.
    if (IsHeld()) return;
    if (!Fighter().IsBeingAttacked()) {
        Debug::LogError("invalid move state");
        return Stop();
    }
    if (const auto time = ReadAnimatorTime()) Follow(*time);
}

const ReactionEffectEvent* ReactionActionState::ReactionEvent() const {
    const auto& state = Fighter().EventState;
    // The event state may hold another kind of event, for which the cast gives null.
    return state ? dynamic_cast<const ReactionEffectEvent*>(state->Event().get()) : nullptr;
}

bool ReactionActionState::SetupMove(const std::string& move_name, const std::string& animator_state_name,
                                    float start_time, float blend_frame) {
    MoveController& moves = Moves();
    MoveEditor::Move* move = moves.GetMoveIfExists(move_name);
    // The move must exist and be a reaction. On failure the state is stopped here, so callers need
    // only return and leave the fighter alone.
    if (!move || move->_moveState != kHitReaction) {
        LogError(move ? "move state not match" : "move not found");
        Stop();
        return false;
    }
    moves.TransitionTo(kHitReaction);
    moves.SetMove(*move);
    moves.m_reaction_hash = animator_state_name;
    // The blend is given in frames and passed on as a fraction of the move: 6 frames of 30 make
    // 0.2. The default of 0 cuts straight to the move.
    moves.CrossFade(moves.m_reaction_hash, blend_frame / move->NumFrames(), defaultLayer, start_time);
    return true;
}

bool ReactionActionState::SetupMoveUseDefault() {
    const MoveEditor::Move* fallback = Moves().GetMoveByState(kHitReaction);
    // With neither the named move nor a fallback, the plain SetupMove logs the failure and stops
    // the state.
    if (Moves().GetMoveIfExists(MoveName) || !fallback) return SetupMove();
    return SetupMove(fallback->GetName(), "Base Layer." + fallback->GetName(), 0);
}

float ReactionActionState::SecondsUntil(float endTime) const {
    return CombatActionState::SecondsUntil(endTime, Moves().GetMoveIfExists(MoveName), AnimatorStateNameHash(),
                                           kHitReaction);
}

/// Start turns and pushes the fighter before the reaction's move is the current one.
static float HalfTheLengthOf(const std::string& moveName, const MoveController& moves) {
    const MoveEditor::Move* move = moves.GetMoveIfExists(moveName);
    // The same fallback as in SetupMoveUseDefault. With no move at all the result is 0, which also
    // cancels a push.
    if (!move) move = moves.GetMoveByState(kHitReaction);
    return move ? move->Length() / 2 : 0;
}

float ReactionActionState::CurrentMoveLength() const {
    const MoveEditor::Move* move = Fighter().CurrentMove();
    return move ? move->Length() : 0;
}

void ReactionActionState::TryRotateTowardToSender() {
    const ReactionEffectEvent* reaction = ReactionEvent();
    const Combatant* sender = reaction ? FindCombatant(reaction->Sender) : nullptr;
    // A sender that is attacking this very fighter causes no turn. The turn is for a fighter that
    // is struck while the sender has another target.
    if (!sender || sender == &Fighter() || IsTowardToMe(*sender)) return;

    // Taken between the slots, so that a body away from its place does not skew the direction.
    const Quat facing = LookRotation(sender->OriginPosition() - Fighter().OriginPosition());
    StartRotate(Body().GetLocalRotation(), Fighter().ToSlotSpace(facing), HalfTheLengthOf(MoveName, Moves()));
}

bool ReactionActionState::IsTowardToMe(const Combatant& sender) const {
    return sender.IsAttacking() && sender.GetAttackTarget() == &Fighter();
}

void ReactionActionState::TryRotateTowardToIdle() {
    // The turn takes just the time that is left: at 0.75 of a 2-second move it lasts 0.5 seconds
    // and ends with the move. IsRotating keeps later frames from starting it again.
    const float left = 1 - NormalizedTime;
    if (left <= 0 || left >= 0.5f || IsRotating()) return;
    // Not the state's own StartRotation: a second blow may have found the fighter in mid-turn.
    StartRotate(Body().GetLocalRotation(), Fighter().ToSlotSpace(Fighter().StartRotation()),
                left * CurrentMoveLength());
}

void ReactionActionState::TryStartOffset() {
    if (Offset == Vec3(0)) return;
    // The push may take at most half the move: a push of 1 second in a move of 1.2 seconds is
    // shortened to 0.6.
    OffsetTime = std::min(OffsetTime, HalfTheLengthOf(MoveName, Moves()));
    m_offset_time = 0;
}

void ReactionActionState::UpdateOffset() {
    if (OffsetTime <= 0) return;
    // The push runs at the animator's speed: at half speed, 0.2 seconds become 0.4, and at speed 0
    // it stands still.
    m_offset_time += GetClock().delta * Fighter().GetAnimator().speed;
    Body().SetPosition(Fighter().OriginPosition() + Offset * Clamp01(m_offset_time / OffsetTime));
    // Clearing OffsetTime ends the push; the clamp has already put the body exactly at the full
    // offset.
    if (m_offset_time >= OffsetTime) OffsetTime = m_offset_time = 0;
}

void AnimationOnceReactionActionState::Init(Combatant& combatant) {
    ReactionActionState::Init(combatant);
    RotateToIdle = UseDefaultMove = false;
}

void AnimationOnceReactionActionState::Start() {
    ReactionActionState::Start();
    if (UseDefaultMove) SetupMoveUseDefault();
    else SetupMove();
    Fighter().ResetPosition();
}

void AnimationOnceReactionActionState::Follow(float time) {
    if (HasPlayed(time, EndNormalizedTime)) End();
    else if (RotateToIdle) TryRotateTowardToIdle();
}

void SectionActionState::SetMoveName(const std::string& name) {
    MoveName = name;
    move = Moves().GetMoveIfExists(name);
    StartFrame = 0;
    // EndNormalizedTime is not touched, so a section that never calls EndAt plays to kPlayedTime.
    EndFrame = NumFrames();
    Scale = 1;
}

void SectionActionState::StartAt(float frame) {
    StartFrame = frame;
    // SetupMove starts the animation from this time: frame 30 of 120 gives 0.25. The lower bound
    // turns the -1 of an absent marker into the start of the move.
    NormalizedTime = std::max(frame, 0.f) / NumFrames();
}

void SectionActionState::EndAt(float frame) {
    EndFrame = frame;
    // Capped, so that a section reaching the last frame ends at kPlayedTime and not at 1.
    EndNormalizedTime = std::min(frame / NumFrames(), kPlayedTime);
}

float SectionActionState::FrameOf(MoveEditor::CombatEventType marker) const {
    return move ? MoveController::GetFrameByCombatType(marker, move.Get()) : -1;
}

float SectionActionState::NumFrames() const {
    // At least 1, since other methods divide by it.
    return move ? std::max(move->NumFrames(), 1.f) : 1;
}

float SectionActionState::HeightAt(float frame) const {
    return move ? move->_yOffsetCurve.Evaluate(frame) : 0;
}

float SectionActionState::DepthAt(float frame) const {
    const float depth = move ? move->_zOffsetCurve.Evaluate(frame) : 0;
    return Fighter().IsOnOpponentSide() ? -depth : depth;
}

Vec3 SectionActionState::PointAt(float frame) const {
    return Fighter().OriginPosition() + Vec3(0, HeightAt(frame), DepthAt(frame));
}

const SceneObject* SectionActionState::FindStageMarker(std::string_view name) const {
    const SceneObject* slot = Body().GetParent();
    return slot && slot->GetParent() ? slot->GetParent()->FindPath(name) : nullptr;
}

void SectionActionState::SetHeightInWorld(float y) const {
    const Vec3 position = Body().GetPosition();
    Body().SetPosition({position.x, y, position.z});
}

void SectionActionState::SetDepthInWorld(float z) const {
    const Vec3 position = Body().GetPosition();
    Body().SetPosition({position.x, position.y, z});
}

void SectionActionState::HideHealthBar() const {
    if (Fighter().HealthBar) Fighter().HealthBar->HideHealthBar(false);
}

void SectionActionState::Follow(float time) {
    // Limited to EndFrame, so a late update cannot carry the fighter past its section: time 0.52
    // of 120 frames is 62.4, but a section ending at 60 stays at 60. The fighter is placed before
    // OnEnd, because the next state may start from this position.
    UpdateLocation(std::min(NumFrames() * time, EndFrame));
    if (HasPlayed(time, EndNormalizedTime)) OnEnd();
}

void SectionActionState::UpdateLocation(float frame) {
    const Vec3 point = PointAt(frame);
    // The world x is kept, so the sideways part of a push made earlier in the same Update
    // survives.
    Body().SetPosition({Body().GetPosition().x, point.y, point.z});
}

void SectionActionState::EndOrWaitForCombo() {
    // At speed 0 the fighter is already waiting. Without this test, each further update past the
    // end would decide and log again.
    if (Fighter().GetAnimator().speed <= 0) return;
    const ReactionEffectEvent* reaction = ReactionEvent();
    if (!reaction || !reaction->PlayEffect || !reaction->WillBeCombo) return End();
    Debug::LogWarning("{0}.OnEnd: waiting for combo", GetClassName());
    Fighter().PauseAnimation(0);
}

void SectionActionState::StopOrEndWaiting() {
    // Speed 0 is taken to mean that EndOrWaitForCombo has paused the fighter; End then moves it on
    // to the next state.
    if (Fighter().GetAnimator().speed > 0) CombatActionState::Stop();
    else End();
}

}  // namespace game
