/*
 * Holds the life cycle common to the steps of both guides. Excute reads the row and hands it to
 * the subclass, which attaches Finisher to some event; that event calls OnFinish, which notifies,
 * cleans up and reports to the guide.
 */
#include "features/guide/steps/StepBase.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/events/EventTrigger.h"
#include "shell/hooks/StoryHooks.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(StepBase)
DESCRIBE_MEMBERS(ConversationGuideHelper, ConversationId)

const Class& FindStepClass(const Class& base, const std::string& excuteType) {
    if (excuteType == "default") return base;
    const Class* type = Class::Find(excuteType);
    // CreateStep casts the created object to the base without a check, so the class must derive
    // from it. A GuideStep subclass named in a row of the open guide therefore falls back to the
    // plain open step.
    if (type && type->Is(base) && type->create) return *type;
    Debug::LogError("The guide has no step class {0}, so it runs a plain {1}", excuteType, base.name);
    return base;
}

void StepBase::Excute() {
    Debug::Log("===============ExcuteReal{0}", GuideId);
    const GuideRow row = GuideTable::Instance().GetStep(GuideId);
    if (!row) return Debug::LogError("ExcuteReal  cant get stepdata for {0}", GuideId);
    ExcuteReal(*row);
}

void StepBase::OnFinish() {
    // Keeps the step alive, since the guide may release it in these calls.
    const auto self = shared_from_this();
    onFinish();
    FinishReal();
    // Comes last, so the step has undone its changes before the guide moves on.
    ReportFinish();
}

bool StepBase::FinishOnClick() {
    auto* button = GetOnTarget<Button>();
    if (button) button->onClick.Add(Finisher());
    return button;
}

bool StepBase::FinishOnPress() {
    auto* trigger = GetOnTarget<EventTrigger>();
    if (trigger) trigger->onPress.Add(Finisher());
    return trigger;
}

bool StepBase::FinishOnToggle() {
    auto* toggle = GetOnTarget<Toggle>();
    if (toggle) toggle->onChange.Add(Finisher());
    return toggle;
}

void StepBase::RemoveDelegate() {
    // Removal matches a new delegate with the same object and method. It works only while
    // m_StepObj is still the object that got the callback.
    if (auto* button = GetOnTarget<Button>()) button->onClick.Remove(Finisher());
    if (auto* trigger = GetOnTarget<EventTrigger>()) trigger->onPress.Remove(Finisher());
    if (auto* toggle = GetOnTarget<Toggle>()) toggle->onChange.Remove(Finisher());
}

void StepBase::PlayConversation(std::string_view id, const Delegate<void()>& onEnd) const {
    const auto* helper = GetOnTarget<ConversationGuideHelper>();
    // An id of "12" plays 12; "abc" plays the helper's dialogue, or 0 without a helper.
    GetStoryHooks().playDialogue(ParseInt32(id).value_or(helper ? helper->ConversationId : 0), onEnd);
}

}  // namespace game
