/*
 * Rolls queued lines one after another through a single label. PutOneMessage and OnFrame both lead
 * to PlayOneMessage, which returns while a motion runs and otherwise takes the front of the queue.
 * The object is hidden once the last motion has ended and no line waits.
 */
#include "ui/common/messages/UIBroadCastMessageController.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/TextWidget.h"

namespace game {

DESCRIBE_MEMBERS(UIBroadCastMessageController, m_Panel, m_PanelSortingOrder, m_ContextLabel, StartX, Length,
                 RollingSpeed, QueueSize)

static Global<Ref<UIBroadCastMessageController>> instance;

UIBroadCastMessageController* UIBroadCastMessageController::Instance() {
    return instance->Get();
}

void UIBroadCastMessageController::OnCreated() {
    *instance = this;
    if (m_Panel) m_Panel->sortingOrder = m_PanelSortingOrder;
    GetSceneObject().SetActive(false);
}

void UIBroadCastMessageController::PutOneMessage(const std::string& message) {
    if (MessageCount() >= QueueSize) return;
    m_MessageQueue.push_back(message);
    PlayOneMessage();
}

void UIBroadCastMessageController::PlayOneMessage() {
    if (rolling.IsRunning()) return;
    // An empty queue hides the object, so the return below also keeps front() from being called on
    // an empty deque.
    GetSceneObject().SetActive(!m_MessageQueue.empty());
    // Below a hidden parent the lines wait until the bar is seen again.
    if (!GetSceneObject().IsActiveInTree()) return;

    m_ContextLabel->SetText(m_MessageQueue.front());
    m_MessageQueue.pop_front();
    SceneObject& line = m_ContextLabel->GetSceneObject();
    line.SetLocalPosition(Vec3(StartX, 0, 0));
    // The line stops when its right end is Length left of StartX: a text 300 wide goes from 250 to
    // -900, which takes 5.75 seconds at a speed of 200.
    const Vec3 end(StartX - m_ContextLabel->GetWidth() - Length, 0, 0);
    rolling = MoveTo(line, end, {.speed = RollingSpeed, .local = true, .inRealTime = true});
}

void UIBroadCastMessageController::ClearAllMessage() {
    m_MessageQueue.clear();
    rolling.Stop();
    GetSceneObject().SetActive(false);
}

}  // namespace game
