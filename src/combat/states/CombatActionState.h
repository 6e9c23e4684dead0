#pragma once

#include "characters/moves/MoveController.h"
#include "engine/scene/SceneObject.h"

#include <memory>
#include <optional>

namespace game {

class Combatant;
struct ReactionEffectEvent;

ENUM(eActionStateStatus, Create, Blending, Updating, Ended)

/// Base of the motions and poses that a fighter shows, one at a time. Take one with Combatant::GetActionState.
///
/// A state that has played to its end sets IsEnd and switches to its successor. One that is replaced before that is
/// stopped.
class CombatActionState : public std::enable_shared_from_this<CombatActionState> {
public:
    /// Positions that are closer than this count as the same.
    static constexpr float distanceEpsilon = 0.1f;
    static constexpr float timeEpsilon = 0.01f;
    /// An animation counts as played beyond this normalized time.
    static constexpr float kPlayedTime = 1 - timeEpsilon;
    static constexpr int defaultLayer = 0;
    static constexpr float defaultBlendTime = 0;
    /// Seconds after which a state stops waiting for the animator, so that the battle goes on.
    static constexpr float kAnimatorTimeout = 3;

    bool IsEnd = false;
    CombatantMoveState MoveState = CombatantMoveState::kIdle;
    eActionStateStatus ActionStatus = eActionStateStatus::Create;
    /// Where Start begins the animation; from then on, where the last update found it.
    float NormalizedTime = 0;

    virtual ~CombatActionState() = default;

    /// Binds the state to the fighter. Overrides set all of their own fields, since states are reused.
    virtual void Init(Combatant& combatant);
    virtual void CleanUp();
    virtual void Start() {}
    virtual void Update() { UpdateRotation(); }
    virtual void End() { IsEnd = true; }
    /// Aborts the state: the fighter snaps back to its slot and stands ready.
    virtual void Stop();
    /// The seconds of animation that are left; -1 for a state without an end.
    virtual float CalculateLeftTime() const { return 0; }

    // A blow has reached the fighter: these choose the state that shows it.
    virtual void TransitionToBlock(const ReactionEffectEvent& reaction);
    virtual void TransitionToHit(const ReactionEffectEvent& reaction);
    virtual void TransitionToBack(const ReactionEffectEvent& reaction);
    virtual void TransitionToDown(const ReactionEffectEvent& reaction);
    virtual void TransitionToLittleFlow(const ReactionEffectEvent& reaction);
    virtual void TransitionToLargeFlow(const ReactionEffectEvent& reaction);

    /// Makes the next state current and starts it. This one is stopped first unless it has ended.
    void SwitchState(CombatActionState& next_state);
    /// Brings the fighter back to its slot: at once if it is near, else by a landing or a walk.
    void TryReturnToOriginPosition();

    /// Rotates the fighter within this many seconds of animation time. The rotations are local.
    void StartRotate(const Quat& from, const Quat& to, float max_time) { turn = {from, to, 0, max_time}; }
    void EndRotate() { turn = {}; }
    bool IsRotating() const { return turn.duration > 0; }

    Combatant& Fighter() const;
    // The fighter's place in the world when the state was bound.
    const Vec3& StartPosition() const { return m_startPosition; }
    const Quat& StartRotation() const { return m_startRotation; }
    /// Seconds of game time since the state was bound.
    float StateTime() const;
    /// For log lines.
    std::string GetClassName() const;

protected:
    SceneObject& Body() const;
    MoveController& Moves() const;

    /// Ends this state and starts the next where the fighter is.
    void HandOverTo(CombatActionState& next_state);
    void SwitchToReady(bool autoCrossFade);
    /// How the default reactions leave this state.
    virtual void LeaveForReaction(CombatActionState& reaction) { SwitchState(reaction); }

    /// Enters MoveState, and plays its animation from NormalizedTime.
    void PlayMoveState(AnimatorHash animatorState, float blend = defaultBlendTime);
    /// The animator's normalized time; empty while it isn't in this state's animation yet. After kAnimatorTimeout
    /// without it, the animation counts as played.
    std::optional<float> ReadAnimatorTime();
    /// Stores the time. True on the second update in a row that is past the end, since the first may still see the
    /// previous run of the same animation.
    bool HasPlayed(float time, float endTime = kPlayedTime);
    /// The seconds until this state's move, played as the animator state, reaches a normalized time.
    float SecondsUntil(float endTime, const MoveEditor::Move* move, AnimatorHash animatorState,
                       CombatantMoveState moveState) const;

private:
    struct Turn {
        Quat from{1, 0, 0, 0};
        Quat to{1, 0, 0, 0};
        float elapsed = 0;
        float duration = 0;
    };

    void UpdateRotation();
    template <class Walk>
    void WalkHome(const char* direction, float distance);

    Ref<Combatant> m_combatant;
    Vec3 m_startPosition{0};
    Quat m_startRotation{1, 0, 0, 0};
    double m_startTime = 0;
    Turn turn;
    float secondsWithoutAnimator = 0;
};

}  // namespace game
