/*
 * Shows one task in a panel and carries out the panel's buttons. SetTaskPath is the way in: it
 * stores the path and the id, then ShowTask reads the state and fills the widgets. Depending on
 * that state, a click accepts or completes the task, or sends the player off to do it. Accepting,
 * completing and giving up share one path: TaskRequestProcessing bars a second request, Await
 * merges the reply, and a handler for the action runs if it has worked.
 */
#include "features/tasks/screens/TaskController.h"

#include "characters/data/Catalogs.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/ui/widgets/Label.h"
#include "features/alliance/AllianceUtil.h"
#include "features/common/items/UIGameItem.h"
#include "features/common/items/UIShowItem.h"
#include "features/story/DialoguePlayUtil.h"
#include "features/tasks/TaskManager.h"
#include "features/tasks/TaskStaticData.h"
#include "features/tasks/screens/TaskRewards.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "playerdata/vip/VIPPrivilege.h"
#include "playerdata/vip/VIPTemplateManager.h"
#include "playerdata/widgets/states/TaskButtonDataLookup.h"
#include "scenes/MainLandLogic.h"
#include "scenes/npcs/NpcTaskDataLookup.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/textures/DialogueTextureCmp.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/screens/LoadingSpinner.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/stack/UIController.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TaskController, taskbuttondatalookup, tasktitle_label, taskcontext_label, tasktype_label, m_Gold,
                 m_Exp, m_Hc, m_RewardItems, m_RewardShard, m_IsTaskChaseFrame, m_NPCIcon, m_NpcName,
                 m_CanReceiveNumLabel, m_GiveUpBtn, m_DefaultTip, OnTaskBtnClick, OnGiveUpTaskBtnClick)

static void BlockInputBriefly() {
    InputBlockerManager::Instance().Block(InputBlockReason::CONVERT_FLY_ANIM, 0.2f);
}

// What the panel shows

void TaskController::SetTaskPath(std::string path) {
    m_taskPath = std::move(path);
    m_taskId = TaskSystem::GetIdOfPath(m_taskPath);
    const bool namesTask = ParseInt32(m_taskId).has_value();
    // A path without a numeric id hides the panel. OnGiveUpTask relies on this when it passes an
    // empty path.
    GetSceneObject().SetActive(namesTask);
    if (namesTask) ShowTask();
}

void TaskController::ShowTask() {
    // Must be read before the rest is filled in: ShowNpc and the give-up button depend on it, and
    // the click handlers use this stored value too.
    task_state = DataLookup::GetLookupData<std::string>(m_taskPath + ".state");
    taskbuttondatalookup->SetDefaultDataID(m_taskPath + ".state");
    const auto task = TaskTemplateManager::Instance().GetTask(m_taskId);
    if (!task) return;

    if (m_IsTaskChaseFrame) ShowNpc(*task);
    // Only a Hant task can be given up, and only while it is running.
    if (m_GiveUpBtn) m_GiveUpBtn->SetActive(task->task_type == eTaskType::Hant && task_state == TaskSystem::RUNNING);
    tasktitle_label->SetText(task->task_name);
    taskcontext_label->SetText(task->target_tips);
    if (tasktype_label)
        tasktype_label->SetText(Localizer::GetString(TaskSystem::GetTaskTypeString(task->task_type)) +
                                Localizer::GetString(TaskSystem::TASK_TAIL));
    ShowRewards(*task);
    if (!m_CanReceiveNumLabel) return;
    const std::string key = VIPPrivilegeKey::BountyTaskTimes;
    VIPTemplateManager::Instance().SetVipResidueNum(key, VIPTemplateManager::GetUsedNum(key), *m_CanReceiveNumLabel);
}

void TaskController::ShowNpc(const TaskTemplate& task) {
    // The state matters here, since a task can be handed in to another NPC than the one who gave
    // it.
    const auto [scene, locator] = GetTaskNpc(task, task_state);
    const auto npc = SceneTemplateManager::GetMainLandsNPCData(scene, locator);
    const CharacterModel* model = npc ? CharacterCatalog::Instance().GetModel(npc->encounter_prefab) : nullptr;
    const bool hasPortrait = model && !model->portraitName.empty();
    // A portrait name "Header_A" gives the sprite "Header_A_Half". An unknown NPC, or one without
    // a portrait, gets the default head.
    m_NPCIcon->SetSpriteName((hasPortrait ? model->portraitName : "Header_Zimei") + "_Half");
    // Removes a slash followed by an n, which is not the escape for a line break.
    m_NpcName->SetText(npc ? Replace(npc->display_name, "/n", "") : "");
}

void TaskController::ShowRewards(const TaskTemplate& task) {
    // The same factor goes to currencies, items and shards, so that all amounts shown agree.
    const float multiple = TaskSystem::GetTaskRewardMultiple(task.task_id);
    TaskRewards::ShowCurrencies(task, *m_Exp, *m_Gold, *m_Hc, multiple);
    UIShowItem::Fill(m_RewardItems, TaskRewards::GetItems(task, multiple));
    UIShowItem::Fill({m_RewardShard}, TaskRewards::GetShards(task, multiple));
}

// The buttons

void TaskController::OnTaskBtnClick() {
    // In the NPC dialog, a running task goes on to the code below, and a state other than these
    // three does nothing. Elsewhere the state isn't tested here but passed to ProcessTask.
    if (m_IsTaskChaseFrame) {
        if (task_state == TaskSystem::ACCEPTABLE) return AcceptTask();
        if (task_state == TaskSystem::FINISHED) return CompleteTask();
        if (task_state != TaskSystem::RUNNING) return;
    }
    // Tested before CloseScreen, so that the panel stays open if the player can't leave now.
    if (AllianceUtil::GetIsInTransferDart("ID_HANT_MONSTER")) return;
    CloseScreen();
    TaskSystem::ProcessTask(m_taskId, task_state);
}

void TaskController::CloseScreen() const {
    if (auto* screen = GetSceneObject().GetInParents<UIController>()) screen->Close();
}

void TaskController::AcceptTask() {
    // exchange sets the flag and tells if it was already set, so a second tap sends nothing while
    // a request is under way. The callback from Await resets it.
    if (std::exchange(TaskRequestProcessing, true)) return;
    Lumox::TaskManager::Instance().RequestAccept(m_taskId,
                                                 Await("Error in OnAcceptTask: ", &TaskController::OnAcceptTask));
}

void TaskController::CompleteTask() {
    if (std::exchange(TaskRequestProcessing, true)) return;
    BlockInputBriefly();
    // Read before the request, since the rewards in the reply may change the level.
    rewardLevel = BalanceResourceUtil::GetUserLevel();
    Lumox::TaskManager::Instance().RequestComplete(m_taskId,
                                                   Await("Error in OnCompleteTask: ", &TaskController::OnCompleteTask));
}

void TaskController::OnGiveUpTaskBtnClick() {
    if (task_state != TaskSystem::RUNNING) return Debug::LogError("Give Up Task Must Running");
    if (TaskRequestProcessing) return;
    BlockInputBriefly();
    // TaskRequestProcessing is only set after the player has confirmed: if another message replaces the question, there
    // is no callback to reset the flag.
    const auto giveUp = [this] {
        // Tested again, as another request may have started while the question was open.
        if (std::exchange(TaskRequestProcessing, true)) return;
        Lumox::TaskManager::Instance().RequestGiveUp(m_taskId,
                                                     Await("Error in OnGiveUpTask: ", &TaskController::OnGiveUpTask));
    };
    AskToConfirm(902162, {}, {this, giveUp});
}

// The replies

Delegate<void(Lumox::Response&)> TaskController::Await(std::string errorPrefix, void (TaskController::*onSuccess)()) {
    // The callback hides the spinner again, so it has to run for each call of Await, also after a
    // failure.
    LoadingSpinner::Show();
    // Even if the panel no longer exists, the spinner must be hidden and the reply merged.
    return [panel = Ref(this), errorPrefix, onSuccess](Response& response) {
        LoadingSpinner::Hide();
        const bool hasWorked = TaskSystem::MergeReply(response, errorPrefix);
        if (!panel) return;
        // Reset one frame later, so a tap in the frame of the reply is still ignored. This also
        // happens after a failure, so that the player can try again.
        Coroutines::NextFrame({panel.Get(), [panel] { panel->TaskRequestProcessing = false; }});
        if (hasWorked) (panel.Get()->*onSuccess)();
    };
}

// Doesn't go through Await, so it merges the reply itself and leaves the spinner and
// TaskRequestProcessing alone.
void TaskController::OnFinishTask(Response& response) {
    if (TaskSystem::MergeReply(response, "Error in OnFinishTask: ")) CloseScreen();
}

void TaskController::OnAcceptTask() {
    CloseScreen();
    TriggerTaskHantMonster(m_taskId);
    TriggerTaskDialogue(m_taskId, true);
    ShowMessage(901035, {{"0", tasktitle_label->GetText()}});
}

void TaskController::OnCompleteTask() {
    CloseScreen();
    ShowMessage(901036, {{"0", tasktitle_label->GetText()}});
    TaskSystem::ShowTaskRewardsMessage(ParseInt32(m_taskId).value_or(0), rewardLevel);
    // The callback holds a copy of the id and not the panel, so the next task can be offered even
    // if the panel is gone when the dialogue ends.
    TriggerTaskDialogue(m_taskId, false, [id = m_taskId] { DoShowNextTaskUI(id); });
}

void TaskController::OnGiveUpTask() {
    // The reply has been merged by now, so the search sees the new data. The first Hant task found
    // replaces the old one; if there is none, the panel is hidden and the default tip appears.
    const auto hunts = TaskSystem::FindTasks("tasks", eTaskType::Hant);
    SetTaskPath(hunts.empty() ? "" : TaskStaticData::TaskPrefix + hunts[0]);
    if (m_DefaultTip) m_DefaultTip->SetActive(hunts.empty());
}

void TaskController::TriggerTaskHantMonster(const std::string& taskId) {
    // Without a main land there is nowhere to put the monster, and the call does nothing.
    if (MainLandLogic* land = MainLandLogic::Find()) land->PlaceOneTaskMonster(taskId);
}

void TaskController::TriggerTaskDialogue(const std::string& taskId, bool isAccept, const Delegate<void()>& callback) {
    const auto task = TaskTemplateManager::Instance().GetTask(taskId);
    // If the task has no template, the callback isn't called either.
    if (task) DialoguePlayUtil::Instance().Play(isAccept ? task->accept_dialogue : task->complete_dialogue, callback);
}

void TaskController::DoShowNextTaskUI(const std::string& completedTaskId) {
    const auto completed = TaskTemplateManager::Instance().GetTask(completedTaskId);
    if (!completed) return;
    // Offers a follow-up at once if the NPC who took the completed task back also gives a new main
    // task in the same scene. The return ends the search at the first match, so at most one dialog
    // opens.
    for (const std::string& id : TaskSystem::FindTasks("tasks", eTaskType::Main, TaskSystem::ACCEPTABLE)) {
        const auto next = TaskTemplateManager::Instance().GetTask(id);
        if (!next || next->npc_id != completed->commit_npc_id || next->scene_id != completed->commit_scene_id) continue;
        return GlobalMenuManager::Instance()->Open("TaskChase", Table{{"taskid", TaskStaticData::TaskPrefix + id}});
    }
}

}  // namespace game
