#pragma once

#include "combat/states/CombatActionState.h"

namespace game {

/// Base of the states in which the fighter moves to a destination. Each ends in the ready pose.
class WalkActionState : public CombatActionState {
public:
    Vec3 SourceLocation{0};
    /// Set it before the switch.
    Vec3 DestnationLocation{0};

    void Init(Combatant& combatant) override;
    void Update() override;
    void End() override;
    void Stop() override { End(); }

    bool ArrivedAtDestination() const;

protected:
    /// Faces the direction and starts the animation. False, and ended, if there is no way to go or no move for it.
    bool StartWalk(const Vec3& facing, AnimatorHash animatorState, const char* moveLabel);
    /// Places the fighter for the animator's time; true when the walk is over. By default, the move's depth curve is
    /// scaled to the distance.
    virtual bool Advance(float time);
};

class ForwardActionState : public WalkActionState {
public:
    void Init(Combatant& combatant) override;
    void Start() override;
    void End() override;
    float CalculateLeftTime() const override;

private:
    void ShowTrail(bool shown) const;
};

/// Goes backwards, still facing the enemy.
class BackwardActionState : public WalkActionState {
public:
    void Init(Combatant& combatant) override;
    void Start() override;
    void Stop() override { CombatActionState::Stop(); }
    float CalculateLeftTime() const override;
};

/// Goes at an even speed, however long that takes.
class RunActionState : public WalkActionState {
public:
    static constexpr float DefaultSpeed = 2.5f;

    float Speed = DefaultSpeed;
    Vec3 Direction{0};

    void ResetSpeed() { Speed = DefaultSpeed; }

    void Init(Combatant& combatant) override;
    void Start() override;

protected:
    bool Advance(float time) override;
};

}  // namespace game
