#pragma once

#include "combat/states/CombatActionState.h"

namespace game {

/// Plays a skill's move where the fighter stands, and ends in the ready pose.
class SkillActionState : public CombatActionState {
public:
    /// Set it before the switch.
    std::string MoveName;

    AnimatorHash AnimatorStateNameHash() const { return "Base Layer.Moves." + MoveName; }
    void RotateToward(const Combatant& target);

    void Init(Combatant& combatant) override;
    void Start() override;
    void Update() override;
    void End() override;
    void Stop() override;
    float CalculateLeftTime() const override;
};

}  // namespace game
