#pragma once

#include "combat/states/CombatActionState.h"

namespace game {

/// Base of the states that show what a blow does to a fighter. Each plays a reaction move, or a section of one.
class ReactionActionState : public CombatActionState {
public:
    std::string MoveName;
    /// The state has played beyond this normalized time.
    float EndNormalizedTime = kPlayedTime;
    /// A push away from the slot, and the seconds that it takes.
    Vec3 Offset{0};
    float OffsetTime = 0;

    void Init(Combatant& combatant) override;
    /// Turns toward the attacker and starts the push. Overrides then play their move.
    void Start() override;
    void Update() override;
    float CalculateLeftTime() const override { return SecondsUntil(1); }
    /// The seconds until a combo's first hit should land.
    virtual float CalculateComboTime() const { return CalculateLeftTime(); }

    std::string AnimatorStateName() const { return "Base Layer.Moves." + MoveName; }
    AnimatorHash AnimatorStateNameHash() const { return AnimatorStateName(); }
    /// The reaction that the fighter's event state plays, or null.
    const ReactionEffectEvent* ReactionEvent() const;

protected:
    /// Plays a reaction move from a normalized time. False, and stopped, if the fighter has no such reaction.
    bool SetupMove(const std::string& move_name, const std::string& animator_state_name, float start_time,
                   float blend_frame = 0);
    bool SetupMove() { return SetupMove(MoveName, AnimatorStateName(), NormalizedTime); }
    /// Falls back to the fighter's first reaction move.
    bool SetupMoveUseDefault();

    /// One frame of the reaction, at the animator's normalized time.
    virtual void Follow(float time) = 0;
    /// A state that is held ignores the animator.
    virtual bool IsHeld() const { return false; }
    float SecondsUntil(float endTime) const;
    /// Turns back during the last half of the animation.
    void TryRotateTowardToIdle();

private:
    void TryRotateTowardToSender();
    bool IsTowardToMe(const Combatant& sender) const;
    void TryStartOffset();
    void UpdateOffset();
    float CurrentMoveLength() const;

    float m_offset_time = 0;
};

/// Plays a whole move on the fighter's slot; the animation itself carries any height.
class AnimationOnceReactionActionState : public ReactionActionState {
public:
    bool RotateToIdle = false;
    bool UseDefaultMove = false;

    void Init(Combatant& combatant) override;
    void Start() override;

protected:
    void Follow(float time) override;
};

/// Plays a section of a move between two of its markers, and carries the fighter along the move's curves.
class SectionActionState : public ReactionActionState {
public:
    float StartFrame = 0;
    float EndFrame = 0;
    /// Stretches a curve to a marker of the stage.
    float Scale = 1;

protected:
    /// Names the move, and takes all of it as the section.
    void SetMoveName(const std::string& name);
    void StartAt(float frame);
    void EndAt(float frame);
    /// -1 if the move has no such marker.
    float FrameOf(MoveEditor::CombatEventType marker) const;
    float NumFrames() const;

    /// The move's offsets from the slot at a frame. The depth is mirrored for the opponents' side.
    float HeightAt(float frame) const;
    float DepthAt(float frame) const;
    /// The slot, moved by both.
    Vec3 PointAt(float frame) const;
    /// The scale factor from one length to another; 1 if the first is 0.
    static float Stretch(float authoredSpan, float wantedSpan) {
        return std::abs(authoredSpan) > 1e-4f ? wantedSpan / authoredSpan : 1;
    }
    /// A marker beside the fighter's slot, or null.
    const SceneObject* FindStageMarker(std::string_view name) const;

    void SetHeightInWorld(float y) const;
    void SetDepthInWorld(float z) const;
    void HideHealthBar() const;

    void Follow(float time) override;
    /// Places the fighter for a frame of the section; by default as the curves say.
    virtual void UpdateLocation(float frame);
    /// The section has played.
    virtual void OnEnd() { End(); }

    /// Ends the state, unless a combo is on its way: then the fighter is frozen until that arrives.
    void EndOrWaitForCombo();
    /// A fighter that waits for a combo finishes its move instead of snapping back.
    void StopOrEndWaiting();

private:
    Ref<MoveEditor::Move> move;
};

}  // namespace game
