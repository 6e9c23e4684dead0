#pragma once

#include "features/guide/GuideManager.h"
#include "features/guide/steps/OpenGuideStep.h"

namespace game {

/// The gentle guide that follows the forced one: highlights a control when a function has opened, and offers the step
/// again if the player walks away from it.
class OpenGuideManager {
public:
    using OnFinish = Delegate<void()>;

    static OpenGuideManager& Instance();

    /// Reads the stored progress, and becomes active if open steps follow that.
    void InitGuideState();
    bool GuideState() const { return m_GuideState; }
    /// 0 when no step is offered.
    int32_t StepCurrentId() const { return m_StepCurrentId; }
    bool IsGuideReady() const { return m_StepCurrentId != 0; }
    bool IsCurrentGuideInThisView(std::string_view viewName) const;
    bool HasGuidNow();

    /// Rolls back a step that was left on another screen, and starts the current one if it belongs to this screen.
    bool ExcuteEx(SceneObject& frame, const OnFinish& onFinish = {});
    /// The same without the roll-back.
    bool ExcuteExSpecial(SceneObject& frame, const OnFinish& onFinish = {});
    /// Null when there is no current row, or its step has been started already.
    std::shared_ptr<OpenGuideStep> ExcuteCurrentStep(SceneObject* target, SceneObject* panel,
                                                     const OnFinish& onFinish = {});
    void FinishStep();
    void FindCouldStep();

    /// Offers the step that was started on this screen again.
    void PopFrameGuideStack(const SceneObject& frame);
    /// Goes back to the save point of the step that still waits on a screen.
    void PopFrameGuideStackEx();
    /// The same when the next step hasn't started yet, as after a lost battle.
    void PopFrameGuideStackExForce();

    void AddFx(SceneObject& fx, OpenGuideStep& step) { highlights.push_back({&fx, &step}); }
    /// Destroys the highlights, and unhooks their steps.
    void RemoveFxs();

private:
    struct Highlight {
        Ref<SceneObject> fx;
        Ref<OpenGuideStep> step;
    };

    bool ExcuteExReal(SceneObject& frame, const OnFinish& onFinish);
    void RollBackTo(int32_t stepId);

    int32_t m_StepProgress = 0;
    int32_t m_StepCurrentId = 0;
    /// The progress at the last save point.
    int32_t m_RemoteProgressId = 0;
    bool m_GuideState = false;
    eStepExcuteState m_StepExcuteState = eStepExcuteState::Excuting;
    /// The row that was last started on a screen; null after a save point or a roll-back.
    GuideRow startedRow;
    std::shared_ptr<OpenGuideStep> currentStep;
    std::vector<Highlight> highlights;
    Ref<SceneObject> m_CurrentFrame;
};

}  // namespace game
