#pragma once

#include "combat/states/CombatActionState.h"

/// The states in which a fighter stands on the spot.
namespace game {

/// The pose that all other states return to. It switches to the death state, or to a pending launch pose.
class ReadyActionState : public CombatActionState {
public:
    /// Cuts to the pose instead of leaving the change to the animator's own transitions.
    bool ManualCrossFade = false;

    ReadyActionState& SetAutoCrossFade(bool auto_cross_fade);

    void Init(Combatant& combatant) override;
    void Start() override;
    void Update() override;
    void End() override {}
    void Stop() override { End(); }
    float CalculateLeftTime() const override { return -1; }

protected:
    void LeaveForReaction(CombatActionState& reaction) override { HandOverTo(reaction); }
};

class IdleActionState : public ReadyActionState {
public:
    void Init(Combatant& combatant) override;
    void Start() override;
};

/// The fighter ends it when the animation has played once.
class EntryActionState : public ReadyActionState {
public:
    void Init(Combatant& combatant) override;
    void Start() override { PlayMoveState(MoveController::m_entry_hash); }
};

/// The fighter's skill is chosen and waits for its turn. A reaction interrupts the pose without ending it.
class LaunchActionState : public ReadyActionState {
public:
    void Init(Combatant& combatant) override;
    void Start() override;
    void End() override;
};

/// The fighter ends it when the animation has played once.
class VictoryActionState : public CombatActionState {
public:
    void Init(Combatant& combatant) override;
    void Start() override;
};

}  // namespace game
