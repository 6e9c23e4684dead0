#pragma once

#include "features/guide/GuideManager.h"
#include "features/guide/steps/OpenGuideStep.h"

namespace game {

/// The open guide, which follows the forced one: highlights a control when a function has been unlocked, and offers the
/// step again if the player leaves the screen. Nothing starts it yet, since it begins where the forced guide ends.
class OpenGuideManager {
public:
    using OnFinish = Delegate<void()>;

    static OpenGuideManager& Instance();

    /// Reads the stored progress, and becomes active if the next step is an open one.
    void InitGuideState();
    bool GuideState() const { return m_GuideState; }
    /// 0 when no step is offered.
    int32_t StepCurrentId() const { return m_StepCurrentId; }
    bool IsGuideReady() const { return m_StepCurrentId != 0; }
    bool IsCurrentGuideInThisView(std::string_view viewName) const;
    bool HasGuidNow();

    /// Rolls back an unfinished step of another screen, then starts the current one if it belongs to this screen.
    bool ExcuteEx(SceneObject& frame, const OnFinish& onFinish = {});
    /// Like ExcuteEx, but without the roll-back.
    bool ExcuteExSpecial(SceneObject& frame, const OnFinish& onFinish = {});
    /// Returns null if there is no current row, or its step has already been started.
    std::shared_ptr<OpenGuideStep> ExcuteCurrentStep(SceneObject* target, SceneObject* panel,
                                                     const OnFinish& onFinish = {});
    void FinishStep();
    void FindCouldStep();

    /// Offers the step that was started on this screen again.
    void PopFrameGuideStack(const SceneObject& frame);
    /// Rolls back to the save point of a step that was started but not finished.
    void PopFrameGuideStackEx();
    /// Like PopFrameGuideStackEx, but also if the next step hasn't started yet, such as after a lost battle.
    void PopFrameGuideStackExForce();

    void AddFx(SceneObject& fx, OpenGuideStep& step) { highlights.push_back({&fx, &step}); }
    /// Destroys the highlights, and removes their steps' callbacks.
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
