/*
 * Binds the rows of the task list to the player's data and handles their buttons. A row takes the
 * task's id from its data path, fills its labels from the template and the progress, and passes
 * the path of the state on to its JQTaskListItemState, which switches the buttons. A claim goes to
 * the server, and the merged reply changes the data that the rows show.
 */
#include "mining/tasks/JQTaskListItem.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/tasks/TaskManager.h"
#include "features/tasks/TaskSystem.h"
#include "gamedata/Messages.h"
#include "mining/MineUtil.h"
#include "mining/tasks/JQTaskUIController.h"
#include "service/PaidAPI.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/common/util/ZVUIUtil.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQTaskListItemState, m_BtnGo, m_BtnReceive, m_BtnHasReceive, m_TaskFlag)
DESCRIBE_MEMBERS(JQTaskListItem, m_NameLabel, m_TipsLabel, m_GainTimeLabel, m_TaskState, OnGoBtnClick,
                 OnCompleteBtnClick)
DESCRIBE_MEMBERS(JQTaskStateDataLookup, TaskPoint)

constexpr int32_t kTaskClaimedMessage = 901036;

void JQTaskListItemState::OnLookupUpdate(const std::string&, const Value&) {
    const auto state = GetDefaultLookupData<std::string>();
    // COMPLETED means that the reward was claimed, while FINISHED means that it is still waiting.
    const bool isClaimed = state == TaskSystem::COMPLETED;
    m_BtnGo->SetActive(!TaskSystem::IsDone(state));
    m_BtnReceive->SetActive(state == TaskSystem::FINISHED);
    m_BtnHasReceive->SetActive(isClaimed);
    m_TaskFlag->SetColour(isClaimed ? ZVUIUtil::DisenableColor : ZVUIUtil::NormalColor);
}

void JQTaskListItem::OnLookupUpdate(const std::string&, const Value&) {
    // A row that isn't bound to a task keeps its contents.
    if (DefaultDataID().empty()) return;
    m_taskid = TaskSystem::GetIdOfPath(DefaultDataID());
    const auto row = TaskTemplateManager::Instance().GetTask(m_taskid);
    if (!row) return Debug::LogError("taskTpl for taskid:{0}", m_taskid);

    const auto task = GetDefaultLookupData<Value>();
    const int32_t target = Dot::Integer("event_count.target_num", task, 1);
    // Capped at the target, so 7 of 5 is shown as 5/5. If both numbers are missing, the row shows
    // 1/1.
    const int32_t current = std::min(Dot::Integer("event_count.current_num", task, 1), target);
    m_NameLabel->SetText(row->target_tips);
    // The template gives the boost in seconds, so 7200 is shown as 2 hours.
    m_GainTimeLabel->SetText(Localizer::Format("ID_Task_Gain", row->compute_buff / MineUtil::kSecondsPerHour));
    m_TipsLabel->SetText(Format("{0} {1}/{2}", Localizer::GetString("ID_Task_Progress"), current, target));
    // The row for "tasks.9003" binds its buttons to "tasks.9003.state".
    m_TaskState->SetDefaultDataID(DefaultDataID() + ".state");
}

void JQTaskListItem::OnGoBtnClick() {
    TaskSystem::ProcessTaskRunning(m_taskid);
}

void JQTaskListItem::OnCompleteBtnClick() {
    const auto claim = Lumox::Payment::Begin("completeHM", {{"task_id", m_taskid}});
    if (!claim) return;
    IgnoreSecondTap(0.2f);
    // Merging the reply sorts the list again, so this row will show another task. The callback must not use it.
    const auto onReply = [claim, screen = Ref(GetSceneObject().GetInParents<JQTaskUIController>()),
                          name = m_NameLabel->GetText()](Lumox::Response& response) {
        // Ends the payment for failed replies too, so it must stay above the check.
        claim->End();
        if (!TaskSystem::MergeReply(response, "Error in OnAcceptTask: ")) return;
        // The screen may have been closed before the reply. The message below appears even then.
        if (screen) screen->UpdateBuffTime();
        ShowMessage(kTaskClaimedMessage, {{"0", name}});
    };
    Lumox::TaskManager::Instance().RequestCompleteHM(m_taskid, onReply);
}

void JQTaskStateDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    // Asks about all tasks and ignores the bound value, which only triggers the update.
    TaskPoint->SetActive(TaskSystem::GetHasCanReceiveTask());
}

}  // namespace game
