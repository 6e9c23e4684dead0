/*
 * Runs a chain of guide steps, one at a time. m_StepProgress is the step reached last,
 * m_StepCurrentId the one waiting or running, and a 0 there lets FindCouldStep select the next. A
 * screen's call or Trigger leads to ExcuteCurrentStep, which creates the step; FinishStep then
 * clears it, resets the execution state and moves on. While the guide is inactive, ExcuteEx and
 * ExcuteExSpecial go to the OpenGuideManager, which also takes over when the chain reaches a row
 * of its type.
 */
#include "features/guide/GuideManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/device/Settings.h"
#include "features/guide/GuideController.h"
#include "features/guide/MengBanController.h"
#include "features/guide/OpenGuideManager.h"
#include "features/guide/steps/GuideStep.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "service/Hooks.h"
#include "service/login/LoginManager.h"
#include "shell/hooks/SceneHooks.h"
#include "ui/framework/stack/GuideHooks.h"

namespace game {

using namespace QZ;

// Each lambda fetches Instance() when it is called instead of capturing the manager, whose
// lifetime is that of an account.
static const Lumox::HubStart fillHooks("GuideManager", [](const Lumox::Config&) {
    GuideHooks& hooks = GetGuideHooks();
    hooks.isRunning = [] { return GuideManager::Instance().GuideState(); };
    hooks.isMaskForbidding = MengBanController::IsForbidding;
    hooks.executeStep = [](SceneObject& screen) { GuideManager::Instance().ExcuteEx(screen); };
    hooks.executeSpecialStep = [](SceneObject& menu) { GuideManager::Instance().ExcuteExSpecial(menu); };
    hooks.executeControllers = [](SceneObject& screen, const Delegate<void()>& onFinish) {
        return GuideManager::Instance().Excute(screen, onFinish);
    };
    hooks.getCurrentStepId = [] { return GuideManager::Instance().StepCurrentId(); };
    hooks.stopLongPressInMove = [] { return GuideManager::Instance().StopLongPressInMove; };
});

GuideManager& GuideManager::Instance() {
    static Global<GuideManager> manager(Lifetime::Account);
    return *manager;
}

void GuideManager::Activate(int32_t stepId) {
    JumpTo(stepId);
    InitGuideState();
    m_GuideState = true;
}

/// Also removes the mask, since no later step would.
void GuideManager::Deactivate() {
    // Through the exchange, the mask is dismissed just on the change from active to inactive, so a
    // repeated call does nothing.
    if (std::exchange(m_GuideState, false)) MengBanController::Dismiss();
}

GuideRow GuideManager::GetNextStep(int32_t id) {
    const GuideRow row = GetStep(id);
    if (row && row->next_id == 0) Deactivate();
    return row ? GuideTable::Instance().GetNextStep(id) : nullptr;
}

void GuideManager::FindCouldStep() {
    // A step that is still current must finish first, and with a progress of 0 there is no row to
    // continue from.
    if (m_StepCurrentId > 0 || m_StepProgress == 0) return;
    const GuideRow next = GetNextStep(m_StepProgress);
    if (!next) return;
    if (next->type == GuideStepData::kOpen) {
        Deactivate();
        return OpenGuideManager::Instance().InitGuideState();
    }
    // The progress stays as it is, so a later HasGuidNow can try the same row again.
    if (!next->EnoughCondition()) return Debug::LogWarning("Next guide condition is not ok id={0}", next->guide_id);
    m_StepProgress = m_StepCurrentId = next->guide_id;
}

bool GuideManager::HasGuidNow() {
    if (m_GuideState) FindCouldStep();
    return m_StepCurrentId > 0;
}

bool GuideManager::ExcuteEx(SceneObject& frame, const OnFinish& onFinish) {
    if (!m_GuideState) {
        OpenGuideManager::Instance().ExcuteEx(frame);
        return false;
    }
    if (IsBigThanMaxLevel()) return false;
    MengBanController::BlockInput(0.1f);
    return ExcuteExReal(frame, onFinish);
}

bool GuideManager::ExcuteExSpecial(SceneObject& frame, const OnFinish& onFinish) {
    if (!m_GuideState) {
        OpenGuideManager::Instance().ExcuteExSpecial(frame);
        return false;
    }
    return !IsBigThanMaxLevel() && ExcuteExReal(frame, onFinish);
}

bool GuideManager::ExcuteExReal(SceneObject& frame, const OnFinish& onFinish) {
    if (!HasGuidNow()) return false;
    const GuideRow row = GetStep(m_StepCurrentId);
    if (!row || !row->IsInView(frame.GetName())) return false;
    if (row->target_path.empty()) {
        ExcuteCurrentStep(nullptr, onFinish);
        return true;
    }

    const SceneObject* root = row->excute_type == "CampaignGuideStep" ? GetSceneHooks().getRoot() : &frame;
    SceneObject* target = root ? root->FindPath(row->target_path) : nullptr;
    if (!target) Debug::LogWarning("Cant find obj for{0} for {1}", row->target_path, row->guide_id);
    // An inactive target leaves the step waiting, so a later call for the screen can start it.
    if (!target || !target->IsActiveInTree()) return false;
    MengBanController::BlockInput(0.2f);
    m_CurrentFrame = &frame;
    ExcuteCurrentStep(target, onFinish);
    return true;
}

bool GuideManager::Excute(SceneObject& screen, const OnFinish& onFinish) {
    if (!m_GuideState) return false;
    MengBanController::BlockInput(0.1f);
    if (!HasGuidNow()) return false;
    bool hasStarted = false;
    // The |= doesn't short-circuit, so each controller is asked. True means that a task was
    // started, not that the step already runs.
    for (GuideController* controller : screen.GetAllBelow<GuideController>())
        hasStarted |= controller->Excute(onFinish);
    return hasStarted;
}

std::shared_ptr<GuideStep> GuideManager::ExcuteCurrentStep(SceneObject* target, const OnFinish& onFinish) {
    const GuideRow row = GetStep(m_StepCurrentId);
    if (!row || IsGuideExcuted()) return nullptr;
    // Set before Excute, in which FinishStep may reset it for the next step. Set afterwards, it
    // would make ExcuteCurrentStep refuse that one.
    m_StepExcuteState = eStepExcuteState::Excuted;

    // This pointer keeps the step alive until Excute returns, even if FinishStep drops
    // mCurrentStep meanwhile.
    const auto step = CreateStep<GuideStep>(row->excute_type);
    step->GuideId = m_StepCurrentId;
    step->m_StepObj = target;
    step->onFinish = onFinish;
    // Stored before the call: a step that ends at once is replaced by the next one within Excute.
    mCurrentStep = step;
    step->Excute();
    return step;
}

// The order matters: the current id must be 0 before FindCouldStep selects, and InitGuideState
// must run before Trigger, or ExcuteCurrentStep would take the new step for one already started.
void GuideManager::FinishStep() {
    Debug::Log("=============FinishStep{0}", m_StepCurrentId);
    m_StepCurrentId = 0;
    mCurrentStep = nullptr;
    MengBanController::Instance().Hide();
    if (!m_GuideState || !GetStep(m_StepProgress)) return;
    InitGuideState();
    FindCouldStep();
    if (const GuideRow row = GetStep(m_StepCurrentId)) Trigger(*row);
}

// "now" prefers a registered object and otherwise tries the screen of the last step with a target
// path. "late_1" does nothing here, so the step waits for a screen's call.
void GuideManager::Trigger(const GuideStepData& row) {
    if (row.trigger_type == "now") {
        const auto registered = m_StepObjMap.find(ToText(row.guide_id));
        if (registered != m_StepObjMap.end()) ExcuteCurrentStep(registered->second.Get());
        else if (m_CurrentFrame) ExcuteEx(*m_CurrentFrame);
    } else if (row.trigger_type == "late_2") {
        MengBanController::Instance().FobiddenAll();
    } else if (row.trigger_type != "late_1") {
        Debug::LogError("trigger_type undefine for {0}", row.trigger_type);
    }
}

void GuideManager::JumpTo(int32_t stepId) {
    m_StepProgress = m_StepCurrentId = stepId;
    // Cleared before FinishReal, so that mCurrentStep no longer points to the old step while that
    // finishes.
    if (const auto step = std::exchange(mCurrentStep, nullptr)) step->FinishReal();
}

void GuideManager::JumToEnd() {
    JumpTo(GuideTable::Instance().StepEndId());
    Deactivate();
    OpenGuideManager::Instance().InitGuideState();
}

bool GuideManager::IsBigThanMaxLevel() {
    const int32_t level = BalanceResourceUtil::GetUserLevel();
    // With an EndLevel of 10, level 10 still runs the guide and level 11 ends it.
    if (level <= GuideTable::Instance().EndLevel()) return false;
    Debug::Log("IsBigThanMaxLevel Guide End  ={0}", level);
    JumToEnd();
    return true;
}

void GuideManager::FixCampaginDefeatGuide() {
    if (!m_GuideState) return;
    const GuideTable& table = GuideTable::Instance();
    // Asks the table directly, since this class's GetNextStep would also deactivate the guide at
    // the last row.
    const GuideRow row = m_StepCurrentId > 0 ? GetStep(m_StepCurrentId) : table.GetNextStep(m_StepProgress);
    if (!row || row->EnoughCondition()) return;

    const int32_t rollbackId = table.GetLastRollBackId(row->guide_id);
    const GuideRow rollback = GetStep(rollbackId);
    if (!rollback || !rollback->EnoughCondition()) {
        Deactivate();
        return Debug::LogWarning(
            "GuideManager FixCampaginDefeatGuide ===========rollbackid={0}Condition is not ok  stop guide", rollbackId);
    }
    Debug::Log("GuideManager FixCampaginDefeatGuide ===========progressid={0}==rollbackid={1}", row->guide_id,
               rollbackId);
    // Otherwise, the mask and the callbacks of the lost step would prevent the player from doing the earlier one.
    MengBanController::Dismiss();
    // Makes the earlier step current and resets the execution state, so that the next call from a
    // screen can start it again.
    Activate(rollbackId);
}

// Not a plain getter: HasGuidNow may select the next step or even end the guide.
int32_t GuideManager::GuidNowAnchor() {
    const GuideRow row = HasGuidNow() ? GetStep(m_StepCurrentId) : nullptr;
    return row ? row->tips_anchor : 0;
}

// Goes by the progress rather than the current id, so it still holds after the first step has
// finished, until a next one is selected.
bool GuideManager::IsGuideStart() const {
    const GuideRow row = m_GuideState ? GetStep(m_StepProgress) : nullptr;
    return row && row->fore_id == 0;
}

bool GuideManager::IsNeedToDisableNavigation() const {
    const GuideRow row = m_GuideState ? GetStep(m_StepCurrentId) : nullptr;
    return row && row->trigger_type == "late_2";
}

bool GuideManager::IsEquipmentLoadStep() const {
    const GuideRow row = GetStep(m_StepCurrentId);
    const GuideRow before = row ? GetStep(row->fore_id) : nullptr;
    return before && before->excute_type == "EquipLoadGuideStep";
}

bool GuideManager::IsCurrentGuideInThisView(std::string_view viewName) const {
    const GuideRow row = GetStep(m_StepCurrentId);
    return row && row->IsInView(viewName);
}

// The user id comes first, as in "42_progress_id", so players on the same device keep separate
// progress.
std::string GuideManager::GetProgressKey() {
    return Lumox::LoginManager::Instance().LocalUserId().ToString() + "_progress_id";
}

void GuideManager::SaveToLocal(int32_t progressId) {
    GetSettings().SetInt(GetProgressKey(), progressId);
}

GuideRow GetPendingGuideStep() {
    const GuideManager& forced = GuideManager::Instance();
    return forced.GetStep(forced.GuideState() ? forced.StepCurrentId() : OpenGuideManager::Instance().StepCurrentId());
}

}  // namespace game
