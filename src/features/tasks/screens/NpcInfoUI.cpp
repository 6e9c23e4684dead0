/*
 * Runs the dialog in which an NPC offers a task or takes it back. The TaskController does the
 * actual work; this class passes it the task path and holds back clicks while a guide is running.
 */
#include "features/tasks/screens/NpcInfoUI.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/guide/GuideManager.h"
#include "features/tasks/screens/TaskController.h"
#include "scenes/SceneEvents.h"
#include "shell/events/EventManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NpcInfoUI, m_TaskController, OnTaskBtnClick)

void NpcInfoUI::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    // Without a "taskid" the path is empty, and the panel hides itself.
    m_TaskController->SetTaskPath(Dot::String("taskid", param, ""));
}

void NpcInfoUI::OnTaskBtnClick() {
    const GuideManager& guide = GuideManager::Instance();
    if (guide.GuideState() && !guide.IsGuideExcuted()) return Debug::LogWarning("Guide========Task Guide Not Exucted");
    m_TaskController->OnTaskBtnClick();
}

void NpcInfoUI::OnCancelButtonClick() {
    if (GuideManager::Instance().GuideState()) return Debug::LogError("Need Forbidden Click in Guide");
    Super::OnCancelButtonClick();
}

Task NpcInfoUI::OnRemoveFromStack() {
    // Raised on removal from the stack, not in a click handler, so it doesn't depend on which
    // button closed the dialog.
    EventManager::Raise(InteractOverEvent{});
    DestroySelf();
    co_return;
}

}  // namespace game
