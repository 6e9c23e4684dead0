/*
 * Finds a notice by name in the template list and hands it the data and a callback. Play stores
 * the callback before RealPlay, since the base version ends at once; PlayEnd then runs it.
 */
#include "ui/common/messages/UIFlyingMessageManager.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(UIFlyingMessageComponent, PlayEnd)
DESCRIBE_MEMBERS(FlyingMessageTemplate, name, tooltipObject)
DESCRIBE_MEMBERS(UIFlyingMessageManager, TemplateLibrary)

static Global<Ref<UIFlyingMessageManager>> instance;

void UIFlyingMessageComponent::Play(const Value& data, const QZ::Action<>& callback) {
    m_CallBack = callback;
    RealPlay(data);
}

void UIFlyingMessageComponent::PlayEnd() {
    // Emptied before the call, so a second PlayEnd doesn't run the same callback again, and the
    // callback may itself start a new play.
    std::exchange(m_CallBack, {})();
}

UIFlyingMessageManager* UIFlyingMessageManager::Instance() {
    return instance->Get();
}

void UIFlyingMessageManager::OnCreated() {
    *instance = this;
}

bool UIFlyingMessageManager::Play(const Value& data, const std::string& type, const QZ::Action<>& callback) {
    const auto found = std::ranges::find(TemplateLibrary, type, &FlyingMessageTemplate::name);
    if (found == TemplateLibrary.end()) return false;
    auto* notice = found->tooltipObject ? found->tooltipObject->Get<UIFlyingMessageComponent>() : nullptr;
    if (notice) notice->Play(data, callback);
    // The result tells only whether the name was found.
    return true;
}

}  // namespace game
