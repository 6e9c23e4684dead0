/*
 * Fills a row of the task list and handles its two buttons. When the row's data changes, it finds
 * the task from its path, writes the texts and rewards, and binds the button area to the task's
 * state, which then picks the button to show. m_taskid links the display to the clicks: it is 0
 * while the row has no valid task, and both click handlers then do nothing.
 */
#include "features/tasks/screens/NormalTaskListItem.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/common/items/UIGameItem.h"
#include "features/common/items/UIShowItem.h"
#include "features/tasks/TaskManager.h"
#include "features/tasks/TaskSystem.h"
#include "features/tasks/screens/TaskRewards.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "service/PaidAPI.h"
#include "ui/common/util/OpenGuarded.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NormalTaskListItemState, m_BtnGo, m_BtnReceive, m_CompleteFlag)
DESCRIBE_MEMBERS(NormalTaskListItem, m_NameLabel, m_TipsLabel, m_NeedTimesLabel, m_GetPointLabel, m_TaskState, m_Gold,
                 m_Exp, m_Hc, m_RewardItem1, OnGoBtnClick, OnCompleteBtnClick)

void NormalTaskListItemState::OnLookupUpdate(const std::string&, const Value&) {
    // FINISHED means that the reward can be claimed, COMPLETED that it has been.
    const auto state = GetDefaultLookupData<std::string>();
    m_BtnGo->SetActive(!TaskSystem::IsDone(state));
    m_BtnReceive->SetActive(state == TaskSystem::FINISHED);
    m_CompleteFlag->SetActive(state == TaskSystem::COMPLETED);
}

static std::string FormatProgress(int32_t current, int32_t target) {
    // Only the first number is coloured: 3 of 5 shows a red 3, and 5 of 5 a green 5.
    return current >= target ? Format("[00FF00]{0}[-]/{1}", current, target)
                             : Format("[F53838]{0}[-]/{1}", current, target);
}

/// Empty if the task has no counter.
static std::string DescribeProgress(const TaskTemplate& task, const Table& entry) {
    if (task.task_type == eTaskType::Normal) {
        const int32_t target = Dot::Integer("event_count.target_num", entry, 1);
        // The count is capped at the target, so 7 of 5 is shown as 5/5.
        return FormatProgress(std::min(Dot::Integer("event_count.current_num", entry, 1), target), target);
    }
    if (task.task_type != eTaskType::Main) return "";
    // The parameter is stored as text. If it isn't a number, the target is 0, which any count from
    // 0 up reaches.
    const int32_t target = ParseInt32(task.target_parameter_1).value_or(0);
    switch (task.target_type) {
        case eTaskTargetType::ChallengeCampaign:
            return FormatProgress(Dot::Integer("event_count.current_num", entry, 0), target);
        case eTaskTargetType::PlayerLevel: return FormatProgress(BalanceResourceUtil::GetUserLevel(), target);
        case eTaskTargetType::FinishCampaign:
            // A yes or no shown as a count: 0/1 until the task is done, then 1/1.
            return FormatProgress(TaskSystem::IsDone(Dot::String("state", entry, "")), 1);
        default: return "";
    }
}

/// True if a figure on the land has yet to give the task.
static bool IsAcceptable(const TaskTemplate& task) {
    return !task.npc_id.empty() && TaskSystem::GetState(ToText(task.task_id)) == TaskSystem::ACCEPTABLE;
}

void NormalTaskListItem::OnLookupUpdate(const std::string&, const Value&) {
    const std::string path = DefaultDataID();
    const auto task = path.empty() ? nullptr : TaskTemplateManager::Instance().GetTask(TaskSystem::GetIdOfPath(path));
    // If there is no such task, the buttons mustn't act on the previous one.
    m_taskid = task ? task->task_id : 0;
    if (!task) return;

    m_NameLabel->SetText(task->task_name);
    m_TipsLabel->SetText(IsAcceptable(*task) ? task->tips : task->target_tips);
    // Main tasks show their achievement points, all other types their activity points.
    m_GetPointLabel->SetText(task->task_type == eTaskType::Main ? task->achievement_point : task->activity_point);
    if (m_NeedTimesLabel) m_NeedTimesLabel->SetText(DescribeProgress(*task, GetDefaultLookupData<Table>()));
    m_TaskState->SetDefaultDataID(path + ".state");
    TaskRewards::ShowCurrencies(*task, *m_Exp, *m_Gold, *m_Hc);
    const auto shards = TaskRewards::GetShards(*task);
    // There is a single slot for both kinds, so items are only shown if the task gives no shards.
    UIShowItem::Fill({m_RewardItem1}, shards.empty() ? TaskRewards::GetItems(*task) : shards);
}

void NormalTaskListItem::OnGoBtnClick() {
    const std::string id = ToText(m_taskid);
    const auto task = m_taskid == 0 ? nullptr : TaskTemplateManager::Instance().GetTask(id);
    if (!task) return;
    // A task that is still to be given sends the player to its NPC first; any other is carried on
    // with directly.
    if (IsAcceptable(*task)) TaskSystem::StartTaskAcceptNpcPathFinding(id);
    else TaskSystem::ProcessTaskRunning(id);
}

void NormalTaskListItem::OnCompleteBtnClick() {
    if (m_taskid == 0) return;
    const auto claim = Lumox::Payment::Begin("completeTask", {{"task_id", m_taskid}});
    // Without a claim from Begin, no request is sent.
    if (!claim) return;
    IgnoreSecondTap(0.2f);
    // Stored now, since the row may show another task, or be destroyed, when the reply arrives.
    const int32_t level = BalanceResourceUtil::GetUserLevel();
    const auto onReply = [claim, id = m_taskid, name = m_NameLabel->GetText(), level](Lumox::Response& response) {
        // Ends the claim before the result is looked at, so that it is also ended when the request
        // has failed.
        claim->End();
        if (!TaskSystem::MergeReply(response, "Error in OnCompleteTask: ")) return;
        ShowMessage(901036, {{"0", name}});
        TaskSystem::ShowTaskRewardsMessage(id, level);
    };
    Lumox::TaskManager::Instance().RequestComplete(ToText(m_taskid), onReply);
}

}  // namespace game
