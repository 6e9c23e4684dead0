#pragma once

#include "characters/moves/CombatantMoveState.h"
#include "characters/moves/events/EventInfo.h"
#include "engine/stage/animation/Animator.h"

#include <string>
#include <string_view>
#include <vector>

namespace MoveEditor {
class Move;
enum class CombatEventType : int32_t;
}  // namespace MoveEditor

namespace game {

class AvatarComponent;
class MoveEventsDispatcher;
class MoveMotion;

/// Plays the moves of a character with the Animator on the same object:
///
///     moves.TransitionTo(CombatantMoveState::kAttackTarget);
///     moves.SetMove("SKILL_Slash");
///     moves.m_attack_hash = "Base Layer.Moves.SKILL_Slash";
///     moves.CrossFade(moves.m_attack_hash, 0.1f, 0, 0);
///
/// A move's events fire only while the animator is in the state that GetCurrentAnimHash names.
class MoveController : public Component {
    DESCRIBE(MoveController, Component)
public:
    using CombatantMoveState = game::CombatantMoveState;
    using Move = MoveEditor::Move;

    static const AnimatorHash m_idle_hash;
    static const AnimatorHash m_locomotion_hash;
    static const AnimatorHash m_entry_hash;
    static const AnimatorHash m_revive_hash;
    static const AnimatorHash m_dance_hash;
    static const AnimatorHash m_death_hash;
    static const AnimatorHash m_ready_hash;
    static const AnimatorHash m_launch_hash;
    static const AnimatorHash m_forward_hash;
    static const AnimatorHash m_backward_hash;

    // These states have several moves: the code that plays one sets its animator state here.
    AnimatorHash m_attack_hash = "Base Layer.Moves.SKILL_Default";
    AnimatorHash m_reaction_hash = "Base Layer.Moves.HitReaction";
    AnimatorHash m_lobby_hash = "Base Layer.Lobby.LobbyIdle";

    /// The first match of a search wins, and the first entry is the fallback.
    std::vector<Ref<Move>> m_Moves;

    /// Called for a name without a move. Stand-ins create their skills this way.
    Delegate<Move*(std::string_view)> makeMissingMove;

    /// Compiles the moves and enters kIdle. Called when the component starts, or earlier; further calls do nothing.
    void Initialize();
    bool IsInitialized() const { return m_IsInitialized; }

    CombatantMoveState CurrentState() const { return m_CurrentState; }
    /// Only stores the value.
    void SetCurrentState(CombatantMoveState state) { m_CurrentState = state; }
    Move* CurrentMove() const { return m_CurrentMove.Get(); }

    /// Makes the state's first move current and sets the animator's parameter "State".
    void TransitionTo(CombatantMoveState state);
    /// Restarts the move's events and motion, and sets the animator's speed.
    void SetMove(Move& move);
    /// Does nothing when there is no such move.
    void SetMove(std::string_view name);
    void SetMoveAndUseDefault(std::string_view name);
    /// The blend time is a fraction of the current state's length.
    void CrossFade(AnimatorHash crossFadeHash, float normalizedBlendTime, int layer, float normalizedTime);

    /// Names are compared without regard to letter case.
    Move* GetMoveIfExists(std::string_view name) const;
    Move* GetMove(std::string_view name, bool useDefaultIfNecessary) const;
    Move* GetMoveByState(CombatantMoveState state) const;
    std::vector<Move*> GetMovesByState(CombatantMoveState state) const;

    static int GetCombatEventCount(MoveEditor::CombatEventType type, const Move* move);
    /// The frame of the first event of the type, or -1.
    static float GetFrameByCombatType(MoveEditor::CombatEventType type, const Move* move);

    /// The animator state that belongs to the current move state; -1 for an unknown one.
    AnimatorHash GetCurrentAnimHash() const;
    /// The base layer's state; during a transition, its destination.
    AnimatorState GetCurrentStateInfo() const;
    /// True once the animator shows the state of GetCurrentAnimHash.
    bool IsShowingCurrentState() const { return GetCurrentStateInfo().path == GetCurrentAnimHash(); }
    bool InTransition(int layer) const;
    /// The frame of the current move; times above 1 lose their whole part.
    float NormalizedTimeToFrame_Wrapped(float normalizedTime) const;

    /// For diagnostics: "kDeath[Death]".
    std::string GetStateString(CombatantMoveState state, AnimatorHash stateHash) const;
    std::string GetStateString() const;

    void OnSetAnimationSpeed(const MoveEditor::MoveMessage& event);

    void OnStarted() override { Initialize(); }
    void OnEnabled() override;

private:
    bool m_IsInitialized = false;
    Ref<Animator> m_Animator;
    Ref<AvatarComponent> m_AvatarComponent;
    Ref<MoveEventsDispatcher> m_MoveEventDispatcher;
    Ref<MoveMotion> m_MoveMotion;
    CombatantMoveState m_CurrentState = CombatantMoveState::kIdle;
    Ref<Move> m_CurrentMove;
};

}  // namespace game
