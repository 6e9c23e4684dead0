#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "features/guide/GuideTable.h"

#include <map>

namespace game {

class GuideStep;

/// Excuting: the current row's step hasn't been created yet. Only the open guide uses Finished.
enum class eStepExcuteState { Excuting, Excuted, Finished };

/// The forced step guide: leads the player through the forced rows of the GuideTable, under the guide mask. Screens
/// call it when they get the focus; while it is inactive, it passes these calls on to the OpenGuideManager.
///
/// The game doesn't activate it: new players get the node guide, see GuideNodeManager.
class GuideManager {
public:
    using OnFinish = Delegate<void()>;

    static GuideManager& Instance();

    /// Set by steps that prevent a long press from moving the player.
    bool StopLongPressInMove = false;

    /// Starts the guide at a step.
    void Activate(int32_t stepId);
    /// True while the guide is active.
    bool GuideState() const { return m_GuideState; }
    /// 0 if no step is waiting or running.
    int32_t StepCurrentId() const { return m_StepCurrentId; }
    GuideRow GetStep(int32_t id) const { return GuideTable::Instance().GetStep(id); }
    /// Also ends the guide if the row is the last of the chain.
    GuideRow GetNextStep(int32_t id);

    // These start the current step if it belongs to the screen, and return true if it does.
    bool ExcuteEx(SceneObject& frame, const OnFinish& onFinish = {});
    /// Like ExcuteEx, but doesn't block input first. For menus that slide open.
    bool ExcuteExSpecial(SceneObject& frame, const OnFinish& onFinish = {});
    /// Uses the targets that the screen's GuideControllers list.
    bool Excute(SceneObject& screen, const OnFinish& onFinish = {});
    /// Returns null if there is no current row, or its step has already been started.
    std::shared_ptr<GuideStep> ExcuteCurrentStep(SceneObject* target, const OnFinish& onFinish = {});

    /// Ends the current step, then selects and triggers the next one.
    void FinishStep();
    /// If no step is current, selects the one after the last progress, provided its conditions are met.
    void FindCouldStep();
    void JumpTo(int32_t stepId);
    /// Ends the forced guide and starts the open one.
    void JumToEnd();
    /// Calls JumToEnd if the player's level is above those of all forced steps, and returns whether it is.
    bool IsBigThanMaxLevel();
    /// Rolls back to an earlier step if the next one has become impossible after a lost campaign.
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
    /// True in the step after the one in which the player selects a piece of equipment.
    bool IsEquipmentLoadStep() const;
    bool IsCurrentGuideInThisView(std::string_view viewName) const;

    /// Registers the target of a step whose trigger type is "now".
    void RegisterGuidStepObj(const std::string& stepId, SceneObject* object) { m_StepObjMap[stepId] = object; }
    void UnRegisterGuidStepObj(const std::string& stepId) { m_StepObjMap.erase(stepId); }

    static void SaveToLocal(int32_t progressId);
    /// The settings key of the local player's progress.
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
    /// The screen on which the last step with a target path was started.
    Ref<SceneObject> m_CurrentFrame;
    std::shared_ptr<GuideStep> mCurrentStep;
};

/// The current row of the active guide; if neither is active, the open guide's. May be null. Lists show its task first.
GuideRow GetPendingGuideStep();

}  // namespace game
