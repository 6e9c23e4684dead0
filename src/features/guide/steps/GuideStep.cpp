/*
 * Runs a forced guide step: it opens the mask's hole over the target, waits for the target's
 * button or event trigger, and reports the end to the GuideManager.
 */
#include "features/guide/steps/GuideStep.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Widget.h"
#include "features/guide/GuideManager.h"
#include "features/guide/MengBanController.h"

namespace game {

DESCRIBE_MEMBERS(GuideStep)

void GuideStep::ExcuteReal(const GuideStepData& row) {
    ShowHole(row);
    // The event trigger is only a fallback, so a target with both doesn't finish twice.
    if (!FinishOnClick()) FinishOnPress();
}

void GuideStep::ReportFinish() {
    GuideManager::Instance().FinishStep();
}

void GuideStep::ShowHole(const GuideStepData& row) const {
    if (auto* widget = GetOnTarget<Widget>())
        MengBanController::Instance().SetMiddle(*widget, row.tips_anchor, row.tips);
}

void GuideStep::AwaitPressBelow(std::string_view path, const GuideStepData& row) {
    Descend(path);
    ShowHole(row);
    if (!FinishOnPress()) FinishOnClick();
}

void GuideStep::Descend(std::string_view path) {
    // RemoveDelegate later looks for the callbacks on this lower object too.
    m_StepObj = m_StepObj ? m_StepObj->FindPath(path) : nullptr;
    if (!m_StepObj) QZ::Debug::LogWarning("Cant find obj for{0} for {1}", path, GuideId);
}

}  // namespace game
