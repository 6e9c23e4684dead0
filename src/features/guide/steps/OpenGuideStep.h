#pragma once

#include "features/guide/steps/StepBase.h"

namespace game {

/// The default step of the open guide: highlights its target until the player presses that, without blocking input.
class OpenGuideStep : public StepBase {
    DESCRIBE(OpenGuideStep, StepBase)
public:
    /// The object of the panel that draws the highlight; if null, the target's own panel does.
    Ref<SceneObject> m_Panel;

    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;
    void ReportFinish() override;
    virtual const SceneObject& GetFxTemplate() const;

private:
    void AddFx();
};

/// For controls in lists: the highlight is clipped together with the control.
class OpenGuidePanelClipStep : public OpenGuideStep {
    DESCRIBE(OpenGuidePanelClipStep, OpenGuideStep)
protected:
    const SceneObject& GetFxTemplate() const override;
};

class OpenGuideConversationStep : public OpenGuideStep {
    DESCRIBE(OpenGuideConversationStep, OpenGuideStep)
public:
    void FinishReal() override {}

protected:
    void ExcuteReal(const GuideStepData& row) override { PlayConversation(row.parameter, Finisher()); }
};

/// Would mark the target of an open step in a screen. Nothing reads it yet.
class OpenGuideStepHelper : public Component {
    DESCRIBE(OpenGuideStepHelper, Component)
};

}  // namespace game
