#pragma once

#include "features/guide/steps/StepBase.h"

namespace game {

/// The plain step of the open guide: highlights its target until that is pressed, and blocks nothing.
class OpenGuideStep : public StepBase {
    DESCRIBE(OpenGuideStep, StepBase)
public:
    /// Has the panel in whose order the highlight is drawn; without it, that is the target's own panel.
    Ref<SceneObject> m_Panel;

    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;
    void ReportFinish() override;
    virtual const SceneObject& GetFxTemplate() const;

private:
    void AddFx();
};

/// For controls in lists, whose highlight is cut off with them.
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

/// Marks an object of a screen as the target of an open step.
class OpenGuideStepHelper : public Component {
    DESCRIBE(OpenGuideStepHelper, Component)
};

}  // namespace game
