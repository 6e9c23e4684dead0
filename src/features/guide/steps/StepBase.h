#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "features/guide/GuideTable.h"

#include <memory>

namespace game {

/// What the steps of both step guides have in common. A row names its step's class in excute_type.
class StepBase : public Object, public std::enable_shared_from_this<StepBase> {
    DESCRIBE(StepBase, Object)
public:
    int32_t GuideId = 0;
    /// The target; none for a row without one.
    Ref<SceneObject> m_StepObj;
    Delegate<void()> onFinish;

    const std::string& GetName() const override { return name; }

    /// Starts the step. One without a row logs an error and never ends.
    void Excute();
    /// Undoes what the step has attached or changed.
    virtual void FinishReal() { RemoveDelegate(); }
    /// Every step ends here.
    void OnFinish();
    /// Takes OnFinish off the target's button, event trigger and toggle.
    void RemoveDelegate();

protected:
    virtual void ExcuteReal(const GuideStepData& row) = 0;
    /// Tells the step's guide.
    virtual void ReportFinish() = 0;

    Delegate<void()> Finisher() { return {this, &StepBase::OnFinish}; }
    // These let the step end with an event of the target; false when that lacks the component.
    bool FinishOnClick();
    bool FinishOnPress();
    bool FinishOnToggle();
    /// Plays the dialogue of that id, or else the one of the target's ConversationGuideHelper.
    void PlayConversation(std::string_view id, const Delegate<void()>& onEnd) const;

    /// Null without a target, too.
    template <class T>
    T* GetOnTarget() const {
        return m_StepObj ? m_StepObj->Get<T>() : nullptr;
    }

private:
    std::string name = "step";
};

/// Names the dialogue of a conversation step on that step's target.
class ConversationGuideHelper : public Component {
    DESCRIBE(ConversationGuideHelper, Component)
public:
    int32_t ConversationId = 0;
};

/// The class that is derived from the base and has this name. "default" is the base itself, and so is, with an error,
/// any name that doesn't fit.
const Class& FindStepClass(const Class& base, const std::string& excuteType);

template <class Step>
std::shared_ptr<Step> CreateStep(const std::string& excuteType) {
    return std::shared_ptr<Step>(static_cast<Step*>(FindStepClass(Step::StaticClass(), excuteType).create()));
}

}  // namespace game
