#pragma once

#include "combat/states/ReactionActionState.h"

/// The knock-down is one move in three sections: going down, lying, and standing up.
namespace game {

/// The reactions of a fighter that lies on the ground.
template <class Base>
class Lying : public Base {
public:
    void TransitionToHit(const ReactionEffectEvent& reaction) override;
    void TransitionToDown(const ReactionEffectEvent& reaction) override { TransitionToHit(reaction); }
    /// A block is made standing.
    void TransitionToBlock(const ReactionEffectEvent& reaction) override;

protected:
    void LeaveForReaction(CombatActionState& reaction) override { this->HandOverTo(reaction); }
};

class DownActionState : public SectionActionState {
public:
    static constexpr const char* downMoveName = "Down";

    float LieFrame = 0;
    float StandUpFrame = 0;
    Vec3 LiePoint{0};

    void Init(Combatant& combatant) override;
    /// Until the fighter begins to stand up.
    float CalculateComboTime() const override { return SecondsUntil(StandUpFrame / NumFrames()); }
};

class FallDownActionState : public DownActionState {
public:
    void Init(Combatant& combatant) override;
    void Start() override;
    void End() override;
};

/// Not pooled: the slam-down asks one for its times while another may be current.
class LieActionState : public Lying<DownActionState> {
public:
    static std::shared_ptr<LieActionState> Create(Combatant& combatant);

    void Init(Combatant& combatant) override;
    void Start() override;
    void End() override;
    void Stop() override { StopOrEndWaiting(); }

protected:
    void OnEnd() override { EndOrWaitForCombo(); }
};

class StandUpActionState : public DownActionState {
public:
    void Init(Combatant& combatant) override;
    void Start() override;
    void End() override;
};

/// A blow taken while lying.
class LieHitActionState : public Lying<AnimationOnceReactionActionState> {
public:
    static constexpr const char* lieHitMoveName = "LieHit";

    void Init(Combatant& combatant) override;
    void End() override;
};

/// The fighter is struck down out of the air.
class FallActionState : public AnimationOnceReactionActionState {
public:
    static constexpr const char* fallMoveName = "Fall";

    void Init(Combatant& combatant) override;
    void End() override;
    // Both count the lying that follows.
    float CalculateLeftTime() const override;
    float CalculateComboTime() const override;
};

}  // namespace game
