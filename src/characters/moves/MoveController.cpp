/*
 * Keeps a character's move state, current move, animator and event dispatcher in step. Initialize
 * collects the components, compiles the listed moves and enters kIdle. TransitionTo picks the
 * first move of a state and hands it to SetMove, which restarts motion and events; CrossFade then
 * makes the animator play and tells the dispatcher where playback starts. The move must be chosen
 * before the cross-fade, because CrossFade passes on whichever move is current.
 */
#include "characters/moves/MoveController.h"

#include "characters/looks/AvatarComponent.h"
#include "characters/moves/Move.h"
#include "characters/moves/MoveEventsDispatcher.h"
#include "characters/moves/MoveMotion.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/base/text/Text.h"

#include <algorithm>

namespace game {

using enum CombatantMoveState;
using MoveEditor::CombatEventInfo;
using MoveEditor::Move;

DESCRIBE_MEMBERS(MoveController, m_Moves, OnSetAnimationSpeed)

const AnimatorHash MoveController::m_idle_hash = "Base Layer.Idle";
const AnimatorHash MoveController::m_locomotion_hash = "Base Layer.Locomation";
const AnimatorHash MoveController::m_entry_hash = "Base Layer.Entry";
const AnimatorHash MoveController::m_revive_hash = "Base Layer.Revive";
const AnimatorHash MoveController::m_dance_hash = "Base Layer.Victory";
const AnimatorHash MoveController::m_death_hash = "Base Layer.Death";
const AnimatorHash MoveController::m_ready_hash = "Base Layer.Ready";
const AnimatorHash MoveController::m_launch_hash = "Base Layer.Launch";
const AnimatorHash MoveController::m_forward_hash = "Base Layer.Forward";
const AnimatorHash MoveController::m_backward_hash = "Base Layer.Backward";

void MoveController::Initialize() {
    if (m_IsInitialized) return;
    SceneObject& object = GetSceneObject();
    m_Animator = &object.GetOrAdd<Animator>();
    m_AvatarComponent = object.Get<AvatarComponent>();
    for (const Ref<Move>& move : m_Moves) {
        if (move) move->_animationEvents = move->CompileEvents();
    }
    // TransitionTo refuses to work until this flag is set, and SetMove uses the dispatcher and the
    // motion, so all three must be in place before kIdle is entered.
    m_IsInitialized = true;
    m_MoveEventDispatcher = &object.GetOrAdd<MoveEventsDispatcher>();
    m_MoveMotion = &object.GetOrAdd<MoveMotion>();
    TransitionTo(kIdle);
}

void MoveController::OnEnabled() {
    if (!m_IsInitialized) return;
    // Hiding the character has reset its animator.
    if (m_CurrentState != kIdle) {
        // TransitionTo selects the state's first move, so a different choice is saved before it
        // and put back afterwards.
        const Ref<Move> chosen = m_CurrentMove;
        TransitionTo(m_CurrentState);
        if (chosen) SetMove(*chosen);
    }
    if (GetCurrentAnimHash() != m_idle_hash) CrossFade(GetCurrentAnimHash(), 0, 0, 0);
}

// On either error the current move, the animator and the state stay as they were. Asking for kIdle
// too early is silent, since Initialize enters that state anyway.
void MoveController::TransitionTo(CombatantMoveState state) {
    if (!m_IsInitialized) {
        if (state != kIdle) QZ::Debug::LogError("TransitionTo: {0} not initialized", ToText(state));
        return;
    }
    Move* move = GetMoveByState(state);
    if (!move) return QZ::Debug::LogError("TransitionTo: move not found for state {0}", ToText(state));
    SetMove(*move);
    m_Animator->SetInteger("State", static_cast<int>(state));
    m_CurrentState = state;
    if (m_AvatarComponent) m_AvatarComponent->FullPathHash = GetCurrentAnimHash();
}

// Leaves the move state alone, so another move of the same state can be swapped in after
// TransitionTo.
void MoveController::SetMove(Move& move) {
    m_CurrentMove = &move;
    m_MoveMotion->ToNormalState();
    m_MoveEventDispatcher->SetMove(&move, 0);
    m_Animator->speed = move.Speed();
}

void MoveController::SetMove(std::string_view name) {
    if (Move* move = GetMoveIfExists(name)) SetMove(*move);
}

void MoveController::SetMoveAndUseDefault(std::string_view name) {
    if (Move* move = GetMove(name, true)) SetMove(*move);
}

void MoveController::CrossFade(AnimatorHash crossFadeHash, float normalizedBlendTime, int layer, float normalizedTime) {
    m_Animator->CrossFade(crossFadeHash, normalizedBlendTime, layer, normalizedTime);
    // The start time is passed on because events before it are skipped unless they are required: a
    // start at 0.5 in a move of 30 frames passes over those before frame 15.
    m_MoveEventDispatcher->OnCrossFade(m_CurrentMove.Get(), normalizedTime);
    if (m_AvatarComponent) m_AvatarComponent->FullPathHash = crossFadeHash;
}

Move* MoveController::GetMoveIfExists(std::string_view name) const {
    for (const Ref<Move>& move : m_Moves) {
        if (move && EqualsIgnoringCase(move->GetName(), name)) return move.Get();
    }
    // The result is not added to the list here, so the next search for the same name calls the
    // delegate again.
    return makeMissingMove ? makeMissingMove(name) : nullptr;
}

Move* MoveController::GetMove(std::string_view name, bool useDefaultIfNecessary) const {
    if (Move* move = GetMoveIfExists(name)) return move;
    // The first entry is used only after makeMissingMove, too, has supplied nothing.
    return useDefaultIfNecessary && !m_Moves.empty() ? m_Moves.front().Get() : nullptr;
}

Move* MoveController::GetMoveByState(CombatantMoveState state) const {
    for (const Ref<Move>& move : m_Moves) {
        if (move && move->_moveState == state) return move.Get();
    }
    return nullptr;
}

std::vector<Move*> MoveController::GetMovesByState(CombatantMoveState state) const {
    std::vector<Move*> moves;
    for (const Ref<Move>& move : m_Moves) {
        if (move && move->_moveState == state) moves.push_back(move.Get());
    }
    return moves;
}

static bool CheckExists(const Move* move) {
    if (!move) QZ::Debug::LogError("Try to use unexisted move");
    return move != nullptr;
}

int MoveController::GetCombatEventCount(MoveEditor::CombatEventType type, const Move* move) {
    if (!CheckExists(move)) return 0;
    return static_cast<int>(std::ranges::count(move->_combatEvents, type, &CombatEventInfo::eventType));
}

float MoveController::GetFrameByCombatType(MoveEditor::CombatEventType type, const Move* move) {
    if (!CheckExists(move)) return -1;
    // Takes the first match in list order. Compiling a move sorts its combat events by frame, so
    // for a compiled move this is the earliest one.
    const auto found = std::ranges::find(move->_combatEvents, type, &CombatEventInfo::eventType);
    return found == move->_combatEvents.end() ? -1 : found->_frame;
}

AnimatorHash MoveController::GetCurrentAnimHash() const {
    switch (m_CurrentState) {
        case kIdle: return m_idle_hash;
        case kLocomotion: return m_locomotion_hash;
        case kAttackTarget: return m_attack_hash;
        case kHitReaction: return m_reaction_hash;
        case kDeath: return m_death_hash;
        case kVictoryDance: return m_dance_hash;
        case kRevive: return m_revive_hash;
        case kEntry: return m_entry_hash;
        case kLobby: return m_lobby_hash;
        case kReady: return m_ready_hash;
        case kLaunch: return m_launch_hash;
        case kForward: return m_forward_hash;
        case kBackward: return m_backward_hash;
    }
    return -1;
}

AnimatorState MoveController::GetCurrentStateInfo() const {
    // The destination counts from the start of a blend, so IsShowingCurrentState can be true while
    // the old state is still fading out.
    return m_Animator->IsInTransition() ? m_Animator->GetNextState() : m_Animator->GetCurrentState();
}

bool MoveController::InTransition(int layer) const {
    return layer >= 0 && layer < m_Animator->GetLayerCount() && m_Animator->IsInTransition(layer);
}

float MoveController::NormalizedTimeToFrame_Wrapped(float normalizedTime) const {
    // With 30 frames, 2.25 becomes 0.25 and gives frame 7.5. Exactly 1 is kept and gives 30, while
    // 2 wraps to 0.
    if (normalizedTime > 1) normalizedTime -= std::floor(normalizedTime);
    return m_CurrentMove ? normalizedTime * m_CurrentMove->NumFrames() : 0;
}

void MoveController::OnSetAnimationSpeed(const MoveEditor::MoveMessage& event) {
    const auto* info = event->As<MoveEditor::AnimationSpeedEventInfo>();
    if (!info) return;
    const float spread = info->asep._plusMinus;
    // A parameter of 1 with a spread of 0.2 gives a speed between 0.8 and 1.2, which holds until
    // the next SetMove or speed event replaces it.
    m_Animator->speed = event->floatParameter + GetRandom().Range(-spread, spread);
}

std::string MoveController::GetStateString(CombatantMoveState state, AnimatorHash stateHash) const {
    const std::pair<AnimatorHash, const char*> labels[] = {{m_attack_hash, "Attack]"},
                                                           {m_reaction_hash, "Hit]"},
                                                           {m_entry_hash, "Block]"},
                                                           {m_death_hash, "Death]"},
                                                           {m_idle_hash, "Idle]"}};
    for (const auto& [hash, label] : labels) {
        if (hash == stateHash) return ToText(state) + "[" + label;
    }
    return ToText(state) + "[???]";
}

std::string MoveController::GetStateString() const {
    // During a blend this reads the state being left, so a fade from idle to death shows
    // "kDeath[Idle]".
    return GetStateString(m_CurrentState, m_Animator->GetCurrentState().path);
}

}  // namespace game
