#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "features/guide/GuideTable.h"

#include <map>

namespace game {

class GuideStep;

/// Excuting: the current row has no step object yet. Only the open guide uses Finished.
enum class eStepExcuteState { Excuting, Excuted, Finished };

/// The forced step guide: leads the player along the forced rows of the GuideTable, under the guide mask. Screens offer
/// themselves to it when they get the focus; while it is inactive it hands them on to the OpenGuideManager.
///
/// The game doesn't activate it: new players get the node guide, see GuideNodeManager.
class GuideManager {
public:
    using OnFinish = Delegate<void()>;

    static GuideManager& Instance();

    /// Set by steps that keep a long press from moving the player.
    bool StopLongPressInMove = false;

    /// Starts the guide at a step.
    void Activate(int32_t stepId);
    /// True while the guide is active.
    bool GuideState() const { return m_GuideState; }
    /// 0 when no step waits or runs.
    int32_t StepCurrentId() const { return m_StepCurrentId; }
    GuideRow GetStep(int32_t id) const { return GuideTable::Instance().GetStep(id); }
    /// Ends the guide when the row is the last of the chain.
    GuideRow GetNextStep(int32_t id);

    // These start the current step if it belongs to the screen, and tell whether it does.
    bool ExcuteEx(SceneObject& frame, const OnFinish& onFinish = {});
    /// Without blocking input first, for menus that slide open.
    bool ExcuteExSpecial(SceneObject& frame, const OnFinish& onFinish = {});
    /// On the object that one of the screen's GuideControllers names for it.
    bool Excute(SceneObject& screen, const OnFinish& onFinish = {});
    /// Null when there is no current row, or its step has been started already.
    std::shared_ptr<GuideStep> ExcuteCurrentStep(SceneObject* target, const OnFinish& onFinish = {});

    /// Ends the current step, and chooses and triggers the next.
    void FinishStep();
    /// When no step is current, takes the one after the progress if its conditions hold.
    void FindCouldStep();
    void JumpTo(int32_t stepId);
    /// Ends the guide and starts the open one.
    void JumToEnd();
    /// Does that if the player's level is above those of all forced steps.
    bool IsBigThanMaxLevel();
    /// Rolls back when a lost campaign has made the next step impossible.
    void FixCampaginDefeatGuide();
    void InitGuideState() { m_StepExcuteState = eStepExcuteState::Excuting; }

    bool HasGuidNow();
    /// The current step's tip anchor; 0 without a step.
    int32_t GuidNowAnchor();
    bool IsGuideStart() const;
    bool IsGuideExcuted() const { return m_StepExcuteState == eStepExcuteState::Excuted; }
    bool IsNeedToDisableExitButtonInCombat() const { return m_GuideState; }
    bool IsNeedToDisableExitButtonInCampaign() const { return m_GuideState; }
    bool IsNeedToDisableNavigation() const;
    /// True in the step after the one in which the player selects an equipment.
    bool IsEquipmentLoadStep() const;
    bool IsCurrentGuideInThisView(std::string_view viewName) const;

    /// A step that is triggered "now" starts on the object that is registered for its id.
    void RegisterGuidStepObj(const std::string& stepId, SceneObject* object) { m_StepObjMap[stepId] = object; }
    void UnRegisterGuidStepObj(const std::string& stepId) { m_StepObjMap.erase(stepId); }

    static void SaveToLocal(int32_t progressId);
    /// Where the settings keep the local player's progress.
    static std::string GetProgressKey();

private:
    bool ExcuteExReal(SceneObject& frame, const OnFinish& onFinish);
    void Trigger(const GuideStepData& row);
    void Deactivate();

    std::map<std::string, Ref<SceneObject>> m_StepObjMap;
    /// The step that was reached last.
    int32_t m_StepProgress = 0;
    int32_t m_StepCurrentId = 0;
    eStepExcuteState m_StepExcuteState = eStepExcuteState::Excuting;
    bool m_GuideState = false;
    /// The screen on which the last step with a target was started.
    Ref<SceneObject> m_CurrentFrame;
    std::shared_ptr<GuideStep> mCurrentStep;
};

/// The row that either step guide waits with, or null. Lists put its task or activity first.
GuideRow GetPendingGuideStep();

}  // namespace game
