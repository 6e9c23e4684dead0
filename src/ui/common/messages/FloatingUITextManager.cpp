/*
 * Spaces out floating texts so that a burst does not overlap. ShowFloatingUI appends to a queue,
 * and StartShowing runs a single RealShow task that drains it into the FloatingUIManager. The
 * static functions work on the instance that OnCreated registers.
 */
#include "ui/common/messages/FloatingUITextManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"
#include "ui/common/messages/FloatingUIManager.h"

namespace game {

DESCRIBE_MEMBERS(FloatingUITextManager, m_FloatingManager, m_DelayTime)
DESCRIBE_MEMBERS(ButtonReleaseClearTextTip)

static Global<Ref<FloatingUITextManager>> instance;

void FloatingUITextManager::OnCreated() {
    *instance = this;
}

FloatingUITextManager* FloatingUITextManager::Instance() {
    if (!*instance) QZ::Debug::LogError("FloatingUITextManager is not Init");
    return instance->Get();
}

void FloatingUITextManager::ShowFloatingText(const std::string& content) {
    if (auto* manager = Instance()) manager->ShowFloatingUI(content);
}

void FloatingUITextManager::ClearQueue() {
    // Reads the instance directly, because Instance() would log an error when there is none.
    if (*instance) (*instance)->m_DataQueue.clear();
}

void FloatingUITextManager::ShowFloatingUI(const Value& data) {
    m_DataQueue.push_back(data);
    StartShowing();
}

void FloatingUITextManager::StartShowing() {
    // Texts that arrive while the component is disabled stay queued until OnEnabled calls this
    // again. The running check prevents two tasks from draining one queue.
    if (!m_DataQueue.empty() && !showing.IsRunning() && IsActiveAndEnabled()) showing = StartTask(RealShow());
}

Task FloatingUITextManager::RealShow() {
    co_await EndOfFrame();
    while (!m_DataQueue.empty()) {
        const Value data = std::move(m_DataQueue.front());
        // Removed before the waits, so ClearQueue may empty the queue during them.
        m_DataQueue.pop_front();
        m_FloatingManager->ShowFloatingUI(data);
        // The text begins to rise in the next frame. Counted from now, a slow frame would let the next text cover it.
        co_await NextFrame();
        co_await Seconds(m_DelayTime);
    }
}

void ButtonReleaseClearTextTip::OnPress(bool pressed) {
    if (!pressed) FloatingUITextManager::ClearQueue();
}

}  // namespace game
