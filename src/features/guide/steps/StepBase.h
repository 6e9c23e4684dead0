#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "features/guide/GuideTable.h"

#include <memory>

namespace game {

/// Base of the steps of both step guides. A row names the class of its step in excute_type.
class StepBase : public Object, public std::enable_shared_from_this<StepBase> {
    DESCRIBE(StepBase, Object)
public:
    int32_t GuideId = 0;
    /// The target; null if the row has none.
    Ref<SceneObject> m_StepObj;
    Delegate<void()> onFinish;

    const std::string& GetName() const override { return name; }

    /// Starts the step. If its row doesn't exist, it logs an error and never ends.
    void Excute();
    /// Undoes the step's changes, and removes its callbacks.
    virtual void FinishReal() { RemoveDelegate(); }
    /// Called at the end of every step.
    void OnFinish();
    /// Removes OnFinish from the target's button, event trigger and toggle.
    void RemoveDelegate();

protected:
    virtual void ExcuteReal(const GuideStepData& row) = 0;
    /// Notifies the guide that the step belongs to.
    virtual void ReportFinish() = 0;

    Delegate<void()> Finisher() { return {this, &StepBase::OnFinish}; }
    // These end the step with an event of the target. False if the target lacks the component.
    bool FinishOnClick();
    bool FinishOnPress();
    bool FinishOnToggle();
    /// Plays the dialogue with this id or, if the id isn't a number, the one of the target's ConversationGuideHelper.
    void PlayConversation(std::string_view id, const Delegate<void()>& onEnd) const;

    /// Null if there is no target or no such component.
    template <class T>
    T* GetOnTarget() const {
        return m_StepObj ? m_StepObj->Get<T>() : nullptr;
    }

private:
    std::string name = "step";
};

/// Sets the dialogue of a conversation step, on that step's target.
class ConversationGuideHelper : public Component {
    DESCRIBE(ConversationGuideHelper, Component)
public:
    int32_t ConversationId = 0;
};

/// Finds the class with this name that derives from the base. For "default", returns the base; for an unsuitable name,
/// also logs an error.
const Class& FindStepClass(const Class& base, const std::string& excuteType);

template <class Step>
std::shared_ptr<Step> CreateStep(const std::string& excuteType) {
    return std::shared_ptr<Step>(static_cast<Step*>(FindStepClass(Step::StaticClass(), excuteType).create()));
}

}  // namespace game
