/*
 * Builds the short task list and handles taps on it. TaskFollowScrollLogic turns the bound
 * collection into sorted, numbered entries, and each cell then binds its row to the path of one
 * task. From there the row reads the task's data itself, and keeps the id and state that a tap
 * passes on to TaskSystem.
 */
#include "features/tasks/screens/TaskTracker.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/tasks/PlayerIdleTaskTip.h"
#include "features/tasks/TaskStaticData.h"
#include "features/tasks/TaskSystem.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/stack/InputBlockerManager.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TaskFlollowListItem, m_NameLabel, m_TipsLabel, m_TypeLabel, m_StateSprite, m_LevelCondition,
                 OnItemClick)
DESCRIBE_MEMBERS(TaskFollowScrollItem, m_Item)
DESCRIBE_MEMBERS(TaskFollowScroll)
DESCRIBE_MEMBERS(TaskFollowScrollLogic, m_PlayerIdleTaskTip, m_TaskFollowScroll, m_DefaultTip)
DESCRIBE_MEMBERS(UITaskFollowTaskBtnLogic, OnTaskIconPress, OnTeamIconPress)

void TaskFlollowListItem::OnLookupUpdate(const std::string&, const Value&) {
    const auto entry = GetDefaultLookupData<Table>();
    m_taskid = TaskSystem::GetIdOfPath(DefaultDataID());
    m_state = Dot::String("state", entry, "");
    const auto task = m_taskid.empty() ? nullptr : TaskTemplateManager::Instance().GetTask(m_taskid);
    // An id without a template leaves the old texts standing, although the id and state are
    // already the new ones.
    if (!task) return;

    m_NameLabel->SetText(task->task_name);
    m_TypeLabel->SetText("[" + Localizer::GetString(TaskSystem::GetTaskTypeString(task->task_type)) + "]");
    m_StateSprite->SetActive(m_state == TaskSystem::FINISHED);
    // The hint depends on the state: the required level (1 if the data has none), the tips for an
    // acceptable task, or the target tips for the others.
    if (m_state == TaskSystem::UNACCEPTABLE)
        m_TipsLabel->SetText(Localizer::Format(m_LevelCondition, Dot::Integer("role_level", entry, 1)));
    else m_TipsLabel->SetText(m_state == TaskSystem::ACCEPTABLE ? task->tips : task->target_tips);
}

void TaskFlollowListItem::OnItemClick() {
    InputBlockerManager::Instance().Block(InputBlockReason::CONVERT_FLY_ANIM, 0.2f);
    TaskSystem::ProcessTask(m_taskid, m_state);
}

void TaskFollowScrollItem::Fill(const TaskFollowScrollItemData& item) {
    m_Item->SetDefaultDataID(TaskStaticData::TaskPrefix + item.task_id);
}

// Tuples compare from left to right and false sorts before true, so a finished task at place 2
// precedes an unfinished one at place 0. A type that isn't in TaskOrder gets -1 and comes before
// the listed ones.
static auto GetSortKey(const TaskFollowScrollItemData& item) {
    const auto& order = TaskSystem::TaskOrder;
    const auto place = std::ranges::find(order, static_cast<eTaskType>(item.task_type));
    // Within a type, acceptable tasks come before running ones.
    return std::tuple(item.state != TaskSystem::FINISHED, place == order.end() ? -1 : place - order.begin(),
                      item.state != TaskSystem::ACCEPTABLE);
}

void TaskFollowScrollLogic::DrawList() {
    constexpr size_t kMostTasks = 5;
    if (m_PlayerIdleTaskTip) m_PlayerIdleTaskTip->StartBackTimeForTip();
    // Without bound data the previous rows and the default tip stay as they are.
    if (!GetDefaultLookupData<Value>()) return;

    std::vector<TaskFollowScrollItemData> items;
    for (const auto& [key, task] : ItemsCollectionList())
        items.push_back({key, Dot::Integer("task_type", task, 1), Dot::String("state", task, "")});
    // Entries with equal keys keep the order of the collection. Cutting the list must wait until
    // after the sort, or a finished task further back could be lost.
    std::ranges::stable_sort(items, {}, GetSortKey);
    items.resize(std::min(items.size(), kMostTasks));
    for (size_t i = 0; i < items.size(); ++i) items[i].index = int32_t(i);
    if (m_DefaultTip) m_DefaultTip->SetActive(items.empty());
    m_TaskFollowScroll->SetDataItems(std::move(items));
}

void TaskFollowScrollLogic::OnLookupUpdate(const std::string&, const Value&) {
    if (!IsSwitchingCurrentPageIndex()) DrawList();
}

void UITaskFollowTaskBtnLogic::OnTaskIconPress() {
    // The exchange selects the tasks and returns what was shown before. After the team was shown,
    // the first tap only switches back, and the second opens the screen.
    if (!std::exchange(state, true)) return;
    OpenGuarded("NormalTaskView");
}

}  // namespace game
