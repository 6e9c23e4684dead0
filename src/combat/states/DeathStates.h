#pragma once

#include "combat/states/CombatActionState.h"

namespace game {

/// Plays the fall. Then the fighter is exiled, revived or found alive; or it waits off stage for one of these.
class DeathActionState : public CombatActionState {
public:
    /// Relative to the slot.
    static constexpr Vec3 kOffStage{10000, 0, 0};

    /// The fighter has left the stage for good.
    bool Disappeared = false;
    /// Revives the fighter, with the hit points of its record, once the fall has played.
    bool Revive = false;

    void Init(Combatant& combatant) override;
    void Start() override;
    void Update() override;
    /// Settles the event that waits for the fighter, if there is one.
    void End() override;
    void Stop() override { End(); }
    float CalculateLeftTime() const override { return -1; }

private:
    void DecideFate();
    void Exile();
    void Rise();
};

/// Its end also ends the driver's skill.
class ReviveActionState : public CombatActionState {
public:
    static constexpr const char* reviveMoveName = "Revive";

    void Init(Combatant& combatant) override;
    void Start() override;
    void Update() override;
    void End() override;
    void Stop() override { End(); }
    float CalculateLeftTime() const override;
};

}  // namespace game
