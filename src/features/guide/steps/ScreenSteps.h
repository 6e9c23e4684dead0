#pragma once

#include "features/guide/steps/GuideStep.h"
#include "shell/events/GameEvent.h"

namespace engine {
class Button;
}

namespace game {

// The steps of the forced guide on screens and in scenes. Rows name them in excute_type.

/// The player has dragged a partner, as a step asks.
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

/// Shows the target, but ends with a press on the "Collider" of the target's grandparent.
class CampaignRatingGuideStep : public GuideStep {
    DESCRIBE(CampaignRatingGuideStep, GuideStep)
protected:
    void ExcuteReal(const GuideStepData& row) override;
};

/// The first, second and third entry of a list of chapters.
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

/// A tap on an object of the campaign scene, to which the player then walks.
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

/// A click on an item, which can't be dragged or double-clicked meanwhile.
class EquipLoadGuideStep : public GuideStep {
    DESCRIBE(EquipLoadGuideStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;

private:
    void SetDraggable(bool isDraggable) const;
};

/// A click on an entry of a list, which doesn't scroll meanwhile.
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

/// The button of the second partner in the list's first row.
class SmallPartnerGuideStep : public GuideStep {
    DESCRIBE(SmallPartnerGuideStep, GuideStep)
protected:
    void ExcuteReal(const GuideStepData& row) override;
};

/// The summon button of a partner, whose own button is off meanwhile.
class SmallPartnerCallGuideStep : public GuideStep {
    DESCRIBE(SmallPartnerCallGuideStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;

private:
    Ref<Button> mPartnerBtn;
};

/// Lets its object shine for a SmallPartnerAbilityShowStep.
class SmallParterAbilityShowHelper : public Component {
    DESCRIBE(SmallParterAbilityShowHelper, Component)
public:
    Ref<SceneObject> m_Fx;

    void ShowFx();
    void DisappearFx() { Destroy(m_FxInstance.Get()); }

private:
    Ref<SceneObject> m_FxInstance;
};

/// Shows something that isn't a control; a click on the hole goes on.
class SmallPartnerAbilityShowStep : public GuideStep {
    DESCRIBE(SmallPartnerAbilityShowStep, GuideStep)
public:
    void FinishReal() override;

protected:
    void ExcuteReal(const GuideStepData& row) override;
};

/// Shows how to zoom; any touch goes on.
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

/// Shows a drag, and waits for the SwepPartnerGuideOverEvent. The second of the parameter's two numbers chooses the
/// hint.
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
