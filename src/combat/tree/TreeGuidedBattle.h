#pragma once

#include "combat/tree/GuidedBattle.h"

namespace game {

class CombatEventReceiver;

/// Gives the guide's lessons access to an event-tree battle. It is the current GuidedBattle while its driver is
/// enabled.
class TreeGuidedBattle : public Tracked, public GuidedBattle {
public:
    explicit TreeGuidedBattle(CombatEventReceiver& driver) : driver(driver) {}

    int32_t GetDefenderWave() const override;
    int32_t GetTurn() const override;
    std::vector<Fighter> GetFighters() const override;
    std::optional<Stop> GetStop() const override;
    Skill GetSkill(const SceneObject& skillButton) const override;
    bool HasChosen(const SceneObject& skillButton) const override;
    SceneObject* GetLastSkillTip() const override;
    Countdown GetCountdown() const override;
    void SetWaitingEndTime(double time) override;
    void RestartCountdown(int32_t seconds) override;
    void ClearSkillGuide() override;
    void PauseCombat() override;
    void ResumeCombat() override;

private:
    CombatEventReceiver& driver;
};

}  // namespace game
