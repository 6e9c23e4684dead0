/*
 * Runs the tabbed task screen and the components that go with it. A tab's index ties together its
 * type in TypeDic and its red point in RedPointList, so both must keep the same order. The red
 * points are redrawn when the screen gains focus and when TaskStateLookup sees a change in the
 * data.
 */
#include "features/tasks/UITaskSystemController.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "features/tasks/TaskStaticData.h"
#include "features/tasks/TaskSystem.h"
#include "features/tasks/screens/TaskController.h"
#include "shell/events/EventManager.h"
#include "ui/common/controls/UITabController.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UITaskSystemController, categoryTabs, RedPointList, m_Cube)
DESCRIBE_MEMBERS(TaskStateLookup)
DESCRIBE_MEMBERS(UITaskViewFilter, m_tasktype, m_taskpath, m_taskcontroller, m_DefaultTip)
DESCRIBE_MEMBERS(NormalTaskController, OnCloseClick)

static Global<Ref<UITaskSystemController>> instance;

UITaskSystemController* UITaskSystemController::Instance() {
    return instance->Get();
}

void UITaskSystemController::OnCreated() {
    Super::OnCreated();
    *instance = this;
}

bool UITaskSystemController::GetIsHaveReward(size_t tab) {
    // A tab beyond TypeDic has no reward, so a surplus red point is simply switched off.
    return tab < TypeDic.size() && !TaskSystem::FindTasks("tasks", TypeDic[tab], TaskSystem::FINISHED).empty();
}

void UITaskSystemController::DrawRedPoint(size_t tab) {
    RedPointList.at(tab)->SetActive(GetIsHaveReward(tab));
}

void UITaskSystemController::DrawAllRedPoint() {
    if (!GetPlayerData()["tasks"].As<Table>()) Debug::LogError("DataLookupsCache SearchData tasks fail");
    for (size_t tab = 0; tab < RedPointList.size(); ++tab) DrawRedPoint(tab);
}

void UITaskSystemController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    const std::string* page = param.As<std::string>();
    // Without a page name the first tab opens, which is the main tasks.
    if (!page || page->empty()) return categoryTabs->SelectTab(0);
    if (!categoryTabs->SelectPage(*page)) Debug::LogWarning("The task screen has no page {0}", *page);
}

void UITaskSystemController::OnFocus() {
    Super::OnFocus();
    if (m_Cube) m_Cube->SetActive(true);
    DrawAllRedPoint();
}

void UITaskSystemController::OnBlur() {
    Super::OnBlur();
    if (m_Cube) m_Cube->SetActive(false);
}

Task UITaskSystemController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    // Comes after the base class has finished its removal, which still needs the object.
    DestroySelf();
}

void TaskStateLookup::OnLookupUpdate(const std::string&, const Value&) {
    // The lookup only finds a screen on its own object; elsewhere it does nothing.
    if (auto* screen = GetSceneObject().Get<UITaskSystemController>()) screen->DrawAllRedPoint();
}

void UITaskViewFilter::OnEnabled() {
    const auto ids = TaskSystem::FindTasks(m_taskpath, m_tasktype);
    // Without a task the path is cleared, so the page doesn't keep showing an earlier one.
    m_taskcontroller->SetTaskPath(ids.empty() ? "" : TaskStaticData::TaskPrefix + ids[0]);
    if (m_DefaultTip) m_DefaultTip->SetActive(ids.empty());
}

void NormalTaskController::OnCreated() {
    // Listens from creation on rather than while enabled, since the panel is inactive when the
    // event has to reach it.
    EventManager::AddListener<OnPopNormalTask>({this, [this](const auto&) { GetSceneObject().SetActive(true); }});
    OnCloseClick();
}

}  // namespace game
