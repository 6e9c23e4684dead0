#pragma once

#include "features/guide/steps/StepBase.h"

namespace game {

/// The default step of the forced guide: shows the mask's hole over its target and ends when that is clicked.
class GuideStep : public StepBase {
    DESCRIBE(GuideStep, StepBase)
protected:
    void ExcuteReal(const GuideStepData& row) override;
    void ReportFinish() override;

    void ShowHole(const GuideStepData& row) const;
    /// Replaces the target by the object at this path below it. A missing object is logged.
    void Descend(std::string_view path);
    /// The default step, but for the object at this path below the target. If that has an event trigger, the step ends
    /// when it is pressed.
    void AwaitPressBelow(std::string_view path, const GuideStepData& row);
};

}  // namespace game
