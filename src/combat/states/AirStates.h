#pragma once

#include "combat/states/ReactionActionState.h"

/// The launch into the air is one move in four sections: the take-off, the rise, the fall and the landing.
namespace game {

/// Which marker beside the slots gives the top of the arc: none, "LittleFlow" or "LargeFlow".
ENUM(eHeightType, None, LITTLE, LARGE)

/// The reactions of a fighter that is falling: a blow hits it in the air and keeps it there.
template <class Base>
class Airborne : public Base {
public:
    void TransitionToHit(const ReactionEffectEvent&) override;
    void TransitionToBack(const ReactionEffectEvent&) override;
    void TransitionToDown(const ReactionEffectEvent&) override;
    void TransitionToLittleFlow(const ReactionEffectEvent&) override;
    void TransitionToLargeFlow(const ReactionEffectEvent&) override;

protected:
    virtual eHeightType GetFlowHeight() const = 0;
};

class FlowActionState : public SectionActionState {
public:
    using eHeightType = game::eHeightType;
    static constexpr const char* flowMoveName = "Flow";

    eHeightType FlowHeight = eHeightType::LITTLE;
    /// Where the rise, the fall and the landing begin, in the move and in the world. Start finds them.
    float FlowUpFrame = 0;
    float FlowTopFrame = 0;
    float FlowLandFrame = 0;
    Vec3 FlowUpPoint{0};
    Vec3 FlowTopPoint{0};
    Vec3 FlowLandPoint{0};

    FlowActionState& SetHeight(eHeightType height);

    void Init(Combatant& combatant) override;
    void Start() override;
    /// Until the landing.
    float CalculateComboTime() const override { return SecondsUntil(FlowLandFrame / NumFrames()); }

protected:
    /// True if the fighter is at the height of the goal, or has passed it on the way from the start.
    bool HasReached(const Vec3& goal, const Vec3& start) const;

private:
    void InitFlowPoint();
};

class FlowStartActionState : public FlowActionState {
public:
    void Start() override;
    void End() override;
};

class FlowUpActionState : public FlowActionState {
public:
    void Start() override;
    void End() override;

protected:
    void UpdateLocation(float frame) override;
};

class FlowDownActionState : public Airborne<FlowActionState> {
public:
    void Start() override;
    void End() override;
    void Stop() override { StopOrEndWaiting(); }

protected:
    void OnEnd() override { EndOrWaitForCombo(); }
    void UpdateLocation(float frame) override;
    eHeightType GetFlowHeight() const override { return FlowHeight; }
};

class LandActionState : public FlowActionState {
public:
    void Start() override;
    void End() override;
};

/// A blow taken in the air.
class FlowHitActionState : public Airborne<AnimationOnceReactionActionState> {
public:
    static constexpr const char* flowHitMoveName = "FlowHit";

    eHeightType FlowHeight = eHeightType::LITTLE;

    FlowHitActionState& SetHeight(eHeightType height);

    void Init(Combatant& combatant) override;
    void End() override;

protected:
    eHeightType GetFlowHeight() const override { return FlowHeight; }
};

}  // namespace game
