/*
 * Offers the steps of the open guide one at a time and starts them on the screens they belong to.
 * InitGuideState sets where the search begins; FindCouldStep then offers the next row whose
 * conditions are met, and ExcuteEx starts it once its screen asks. FinishStep looks for the
 * following row, whose trigger decides whether it starts at once or waits. Leaving a screen rolls
 * the progress back, so the same row or its save point is offered again.
 */
#include "features/guide/OpenGuideManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/device/Settings.h"
#include "features/guide/MengBanController.h"
#include "gamedata/PlayerData.h"

namespace game {

using namespace QZ;
using enum eStepExcuteState;

static GuideRow GetStep(int32_t id) {
    return GuideTable::Instance().GetStep(id);
}

OpenGuideManager& OpenGuideManager::Instance() {
    static Global<OpenGuideManager> manager(Lifetime::Account);
    return *manager;
}

// The local setting wins over the player data, even if it is 0; only -1, for a missing key, falls
// through.
static int32_t ReadStoredProgress() {
    const int32_t local = GetSettings().GetInt(GuideManager::GetProgressKey(), -1);
    return local != -1 ? local : Dot::Integer("guide_progress", GetPlayerData(), 0);
}

void OpenGuideManager::InitGuideState() {
    if (GuideManager::Instance().GuideState()) m_GuideState = false;
    m_StepExcuteState = Excuting;
    startedRow = nullptr;
    m_RemoteProgressId = ReadStoredProgress();

    if (m_RemoteProgressId != 0) {
        const GuideRow row = GetStep(m_RemoteProgressId);
        const GuideRow next = GuideTable::Instance().GetNextStep(m_RemoteProgressId);
        if (!next) {
            m_GuideState = false;
            return;
        }
        // Forced row 2 followed by forced row 3 still belongs to the forced guide. Forced row 3
        // followed by open row 4 is where this guide takes over.
        const bool isStillForced = row->type == GuideStepData::kForced && next->type != GuideStepData::kOpen;
        if (isStillForced) return;
    }
    m_GuideState = true;
    m_StepProgress = m_RemoteProgressId != 0 ? m_RemoteProgressId : GuideTable::Instance().StepEndId();
    m_StepCurrentId = 0;
}

// Does nothing while a step is offered, so it can be called at any time. If the conditions of the
// next row aren't met, the progress stays and a later call tries again.
void OpenGuideManager::FindCouldStep() {
    if (IsGuideReady() || m_StepProgress == 0) return;
    const GuideRow next = GuideTable::Instance().GetNextStep(m_StepProgress);
    if (!next) {
        startedRow = nullptr;
        m_GuideState = false;
        m_RemoteProgressId = m_StepProgress;
        return;
    }

    // A save point is a row that rolls back to itself. If rows 4 and 5 both have rollback_id 4,
    // only 4 is one. The comparison with m_RemoteProgressId makes the clean-up run once, not at
    // each call while the row waits for its conditions.
    const bool isSavePoint = next->rollback_id == next->guide_id;
    if (isSavePoint && m_StepProgress != m_RemoteProgressId) {
        startedRow = nullptr;
        RemoveFxs();
        m_StepExcuteState = Excuting;
        m_RemoteProgressId = m_StepProgress;
    }
    if (!next->EnoughCondition()) return;
    // The progress moves when a row is offered, not when it is finished.
    m_StepProgress = m_StepCurrentId = next->guide_id;
    m_StepExcuteState = Excuting;
}

bool OpenGuideManager::HasGuidNow() {
    FindCouldStep();
    return IsGuideReady();
}

bool OpenGuideManager::IsCurrentGuideInThisView(std::string_view viewName) const {
    const GuideRow row = GetStep(m_StepCurrentId);
    return row && row->IsInView(viewName);
}

bool OpenGuideManager::ExcuteEx(SceneObject& frame, const OnFinish& onFinish) {
    if (!m_GuideState) return false;
    PopFrameGuideStackEx();
    return ExcuteExSpecial(frame, onFinish);
}

bool OpenGuideManager::ExcuteExSpecial(SceneObject& frame, const OnFinish& onFinish) {
    if (!m_GuideState) return false;
    // The short block is set before the search, so it comes even if no step starts.
    MengBanController::BlockInput(0.1f);
    return ExcuteExReal(frame, onFinish);
}

bool OpenGuideManager::ExcuteExReal(SceneObject& frame, const OnFinish& onFinish) {
    const GuideRow row = HasGuidNow() ? GetStep(m_StepCurrentId) : nullptr;
    if (!row || !row->IsInView(frame.GetName())) return false;
    if (row->target_path.empty()) {
        // Without a target, m_CurrentFrame keeps the frame of the last step that had one.
        startedRow = row;
        ExcuteCurrentStep(nullptr, nullptr, onFinish);
        return true;
    }

    SceneObject* target = frame.FindPath(row->target_path);
    if (!target) {
        // The step stays offered, so the next call looks for the target again.
        Debug::LogWarning("Cant find obj for{0} for {1}", row->target_path, row->guide_id);
        return false;
    }
    // The panel is searched from the parent of the frame, so it may lie beside the screen.
    const bool namesPanel = frame.GetParent() && !row->parameter.empty();
    // Both are set before the step starts, since a step that finishes within Excute can already
    // start the next one, which sets them again.
    startedRow = row;
    m_CurrentFrame = &frame;
    ExcuteCurrentStep(target, namesPanel ? frame.GetParent()->FindPath(row->parameter) : nullptr, onFinish);
    return true;
}

std::shared_ptr<OpenGuideStep> OpenGuideManager::ExcuteCurrentStep(SceneObject* target, SceneObject* panel,
                                                                   const OnFinish& onFinish) {
    const GuideRow row = GetStep(m_StepCurrentId);
    if (!row || m_StepExcuteState != Excuting) return nullptr;
    // A second call returns null until the step is rolled back or another one is offered.
    m_StepExcuteState = Excuted;

    const auto step = CreateStep<OpenGuideStep>(row->excute_type);
    step->GuideId = m_StepCurrentId;
    step->m_StepObj = target;
    step->m_Panel = panel;
    step->onFinish = onFinish;
    currentStep = step;
    step->Excute();
    return step;
}

void OpenGuideManager::FinishStep() {
    Debug::Log("=============FinishStep{0}", m_StepCurrentId);
    // Must be cleared first, because FindCouldStep returns early while a step is offered.
    m_StepCurrentId = 0;
    if (!m_GuideState || !GetStep(m_StepProgress)) return;
    m_StepExcuteState = Finished;
    FindCouldStep();

    const GuideRow row = GetStep(m_StepCurrentId);
    if (!row) return;
    if (row->trigger_type == "now") {
        // The roll-back in ExcuteEx has no effect here, since FindCouldStep has just set the state
        // back to Excuting.
        if (m_CurrentFrame) ExcuteEx(*m_CurrentFrame);
    } else if (row->trigger_type == "late_2") {
        // Input stays blocked until the screen asks for the step, whereas late_1 waits for it with
        // input free.
        MengBanController::Instance().FobiddenAll();
    } else if (row->trigger_type != "late_1") {
        Debug::LogError("trigger_type undefine for {0}", row->trigger_type);
    }
}

void OpenGuideManager::PopFrameGuideStack(const SceneObject& frame) {
    // Returns to the step itself, not to its save point: row 5 with rollback_id 4 is offered as 5
    // here, but as 4 by the two methods below.
    if (startedRow && startedRow->IsInView(frame.GetName())) RollBackTo(startedRow->guide_id);
}

void OpenGuideManager::PopFrameGuideStackEx() {
    if (startedRow && m_StepExcuteState == Excuted) RollBackTo(startedRow->rollback_id);
}

void OpenGuideManager::PopFrameGuideStackExForce() {
    if (GuideManager::Instance().GuideState()) return;
    if (startedRow && m_StepExcuteState != Finished) RollBackTo(startedRow->rollback_id);
}

void OpenGuideManager::RollBackTo(int32_t stepId) {
    startedRow = nullptr;
    RemoveFxs();
    // With the current ID set, FindCouldStep returns early, so the conditions of the row aren't
    // checked again.
    m_StepProgress = m_StepCurrentId = stepId;
    m_StepExcuteState = Excuting;
}

void OpenGuideManager::RemoveFxs() {
    // The list is emptied before the loop, so a highlight added meanwhile can't disturb it.
    for (const auto& [fx, step] : std::exchange(highlights, {})) {
        Destroy(fx.Get());
        if (step) step->RemoveDelegate();
    }
}

}  // namespace game
