/*
 * Takes a fighter that is knocked down through its fall, its time on the ground and its return to
 * its feet. The sections of the one move follow each other through their End methods:
 * FallDownActionState up to LieFrame, LieActionState up to StandUpFrame, then StandUpActionState.
 * FallActionState plays a move of its own and joins the chain at the lying state. A hit on a lying
 * fighter plays LieHitActionState and goes straight on to standing up.
 */
#include "combat/states/GroundStates.h"

#include "combat/fighter/Combatant.h"
#include "combat/states/HitActionState.h"

namespace game {

template <class Base>
void Lying<Base>::TransitionToHit(const ReactionEffectEvent&) {
    this->HandOverTo(this->Fighter().template GetActionState<LieHitActionState>());
}

template <class Base>
void Lying<Base>::TransitionToBlock(const ReactionEffectEvent&) {
    this->SwitchState(this->Fighter().template GetActionState<BlockActionState>());
}

// The member bodies are visible only in this source file, so a further base for Lying needs its
// own instantiation here to link elsewhere.
template class Lying<DownActionState>;
template class Lying<AnimationOnceReactionActionState>;

void DownActionState::Init(Combatant& combatant) {
    SectionActionState::Init(combatant);
    SetMoveName(downMoveName);
    LieFrame = FrameOf(MoveEditor::CombatEventType::DownLieStart);
    StandUpFrame = FrameOf(MoveEditor::CombatEventType::DownStandUpStart);
    LiePoint = PointAt(LieFrame);
}

void FallDownActionState::Init(Combatant& combatant) {
    DownActionState::Init(combatant);
    EndAt(LieFrame);
}

void FallDownActionState::Start() {
    DownActionState::Start();
    if (!SetupMove()) return;
    Fighter().ResetPosition();
    HideHealthBar();
}

void FallDownActionState::End() {
    HandOverTo(*LieActionState::Create(Fighter()));
}

std::shared_ptr<LieActionState> LieActionState::Create(Combatant& combatant) {
    auto state = std::make_shared<LieActionState>();
    state->Init(combatant);
    return state;
}

void LieActionState::Init(Combatant& combatant) {
    Lying::Init(combatant);
    // The base Init must come first, since it reads both frames from the move.
    StartAt(LieFrame);
    EndAt(StandUpFrame);
}

void LieActionState::Start() {
    Lying::Start();
    // After FallActionState the fighter is still at the height of its slot, so the lying height is
    // set at once.
    if (SetupMove()) SetHeightInWorld(LiePoint.y);
}

void LieActionState::End() {
    HandOverTo(Fighter().GetActionState<StandUpActionState>());
}

void StandUpActionState::Init(Combatant& combatant) {
    DownActionState::Init(combatant);
    StartAt(StandUpFrame);
}

void StandUpActionState::Start() {
    DownActionState::Start();
    SetupMove();
}

void StandUpActionState::End() {
    IsEnd = true;
    TryReturnToOriginPosition();
}

void LieHitActionState::Init(Combatant& combatant) {
    Lying::Init(combatant);
    MoveName = lieHitMoveName;
}

void LieHitActionState::End() {
    HandOverTo(Fighter().GetActionState<StandUpActionState>());
}

void FallActionState::Init(Combatant& combatant) {
    AnimationOnceReactionActionState::Init(combatant);
    MoveName = fallMoveName;
}

void FallActionState::End() {
    HandOverTo(*LieActionState::Create(Fighter()));
}

// The lying state is created only to be asked and is never started. Its time runs to the end of
// the knock-down move, so standing up is included.
float FallActionState::CalculateLeftTime() const {
    return SecondsUntil(1) + LieActionState::Create(Fighter())->CalculateLeftTime();
}

// Here the knock-down counts only up to StandUpFrame: frame 60 of 90 gives an end time of 0.67.
float FallActionState::CalculateComboTime() const {
    return SecondsUntil(1) + LieActionState::Create(Fighter())->CalculateComboTime();
}

}  // namespace game
