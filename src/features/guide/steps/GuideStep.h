#pragma once

#include "features/guide/steps/StepBase.h"

namespace game {

/// The plain step of the forced guide: opens the mask's hole over its target and ends when that is clicked.
class GuideStep : public StepBase {
    DESCRIBE(GuideStep, StepBase)
protected:
    void ExcuteReal(const GuideStepData& row) override;
    void ReportFinish() override;

    void ShowHole(const GuideStepData& row) const;
    /// Makes an object below the target the target; a missing one is logged.
    void Descend(std::string_view path);
    /// The plain step on an object below the target, which ends at the press if the object has an event trigger.
    void AwaitPressBelow(std::string_view path, const GuideStepData& row);
};

}  // namespace game
