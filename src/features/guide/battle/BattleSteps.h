#pragma once

#include "features/guide/battle/Spotlight.h"
#include "features/guide/steps/GuideStep.h"

namespace game {

// The steps of the forced guide in a GuidedBattle. Their targets have the helpers that do the work.

/// The default step, but pauses the turn's countdown.
class CombatSkillGuideStep : public GuideStep {
    DESCRIBE(CombatSkillGuideStep, GuideStep)
protected:
    void ExcuteReal(const GuideStepData& row) override;
};

/// Plays the target's dialogue, then restarts the turn's countdown.
class CombatConversationGuideStep : public GuideStep {
    DESCRIBE(CombatConversationGuideStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;

private:
    void ResumeCountdown();

    /// The battle whose countdown is stopped; null once it runs again.
    Ref<GuidedBattle> heldBattle;
    GuidedBattle::Countdown countdown;
};

class DoubleHitGuideStep : public GuideStep {
    DESCRIBE(DoubleHitGuideStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;
};

/// The row's target_path is the slot of the fighter to pick.
class TargetSelectGuideStep : public GuideStep {
    DESCRIBE(TargetSelectGuideStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;
};

class NormalAttackGuideStep : public GuideStep {
    DESCRIBE(NormalAttackGuideStep, GuideStep)
protected:
    void ExcuteReal(const GuideStepData& row) override;
};

class ComboSkillHudGuideStep : public GuideStep {
    DESCRIBE(ComboSkillHudGuideStep, GuideStep)
protected:
    void ExcuteReal(const GuideStepData& row) override;
};

class ComboSkillStateGuideStep : public GuideStep {
    DESCRIBE(ComboSkillStateGuideStep, GuideStep)
protected:
    void ExcuteReal(const GuideStepData&) override { OnFinish(); }
};

/// Pauses the battle and highlights the most dangerous enemy.
class HighThretenGuideStep : public GuideStep {
    DESCRIBE(HighThretenGuideStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;

private:
    Spotlight spotlight;
};

}  // namespace game
