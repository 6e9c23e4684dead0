#pragma once

#include "features/guide/steps/GuideStep.h"
#include "shell/events/GameEvent.h"

namespace engine {
class Button;
}

namespace game {

// The steps of the forced guide on screens and in scenes. Rows name them in excute_type.

/// Raised when the player has dragged a partner, as a step requires.
struct SwepPartnerGuideOverEvent : GameEvent {};

class PartnerLoadGuideStep : public GuideStep {
    DESCRIBE(PartnerLoadGuideStep, GuideStep)
};

/// Plays the dialogue that the row's parameter names.
class ConversationGuideStep : public GuideStep {
    DESCRIBE(ConversationGuideStep, GuideStep)
protected:
    void ExcuteReal(const GuideStepData& row) override;
};

/// Highlights the target, but ends when the "Collider" of the target's grandparent is pressed.
class CampaignRatingGuideStep : public GuideStep {
    DESCRIBE(CampaignRatingGuideStep, GuideStep)
protected:
    void ExcuteReal(const GuideStepData& row) override;
};

/// Steps for the first, second and third entry of a list of chapters.
class ChapterGuideStep : public GuideStep {
    DESCRIBE(ChapterGuideStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;
};
class ChapterGuideStep2 : public GuideStep {
    DESCRIBE(ChapterGuideStep2, GuideStep)
protected:
    void ExcuteReal(const GuideStepData& row) override { AwaitPressBelow("1", row); }
};
class ChapterGuideStep3 : public GuideStep {
    DESCRIBE(ChapterGuideStep3, GuideStep)
protected:
    void ExcuteReal(const GuideStepData& row) override { AwaitPressBelow("2", row); }
};

/// The player taps an object of the campaign scene, and then walks to it.
class CampaignGuideStep : public GuideStep {
    DESCRIBE(CampaignGuideStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;

private:
    Task ForbiddenMove();

    TaskHandle forbidding;
};

/// The player clicks an item, whose dragging and double-click are disabled meanwhile.
class EquipLoadGuideStep : public GuideStep {
    DESCRIBE(EquipLoadGuideStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;

private:
    void SetDraggable(bool isDraggable) const;
};

/// The player clicks an entry of a list, whose scrolling is disabled meanwhile.
class PartnerSelectGuideStep : public GuideStep {
    DESCRIBE(PartnerSelectGuideStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;
};

/// Ends when the target's toggle changes.
class PartnerComboGuideStep : public GuideStep {
    DESCRIBE(PartnerComboGuideStep, GuideStep)
protected:
    void ExcuteReal(const GuideStepData& row) override;
};

/// Highlights the button of the second partner in the list's first row.
class SmallPartnerGuideStep : public GuideStep {
    DESCRIBE(SmallPartnerGuideStep, GuideStep)
protected:
    void ExcuteReal(const GuideStepData& row) override;
};

/// Highlights a partner's summon button. The button of the partner itself is disabled meanwhile.
class SmallPartnerCallGuideStep : public GuideStep {
    DESCRIBE(SmallPartnerCallGuideStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;

private:
    Ref<Button> mPartnerBtn;
};

/// Highlights its object during a SmallPartnerAbilityShowStep.
class SmallParterAbilityShowHelper : public Component {
    DESCRIBE(SmallParterAbilityShowHelper, Component)
public:
    Ref<SceneObject> m_Fx;

    void ShowFx();
    void DisappearFx() { Destroy(m_FxInstance.Get()); }

private:
    Ref<SceneObject> m_FxInstance;
};

/// Highlights something that isn't a control, and ends with a click on the hole.
class SmallPartnerAbilityShowStep : public GuideStep {
    DESCRIBE(SmallPartnerAbilityShowStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;
};

/// Shows how to zoom, and ends with any touch.
class PinchGuideStep : public GuideStep {
    DESCRIBE(PinchGuideStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;

private:
    template <class Event>
    void OnTouch(const Event&);

    bool Finished = false;
};

/// Shows a drag gesture, and waits for the SwepPartnerGuideOverEvent. The row's parameter has two numbers; the second
/// selects the hint.
class SwepPartnerGuideStep : public GuideStep {
    DESCRIBE(SwepPartnerGuideStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;

private:
    void SwepPartnerGuideOver(const SwepPartnerGuideOverEvent&) { OnFinish(); }
};

}  // namespace game
