#pragma once

#include "engine/scene/SceneObject.h"
#include "features/tasks/TaskSystem.h"

namespace engine {
class TextWidget;
}

namespace game {

class DialogueTextureCmp;
class TaskButtonDataLookup;
class UIController;
class UIGameItem;
class UIShowItem;

/// The panel of one task, in an NPC's dialog or on the task screen. Its button accepts the task, hands it in or pursues
/// it.
class TaskController : public Component {
    DESCRIBE(TaskController, Component)
public:
    Ref<TaskButtonDataLookup> taskbuttondatalookup;
    Ref<TextWidget> tasktitle_label;
    Ref<TextWidget> taskcontext_label;
    Ref<TextWidget> tasktype_label;
    Ref<UIGameItem> m_Gold;
    Ref<UIGameItem> m_Exp;
    Ref<UIGameItem> m_Hc;
    /// The items, and the hero's shards.
    std::vector<Ref<UIShowItem>> m_RewardItems;
    Ref<UIShowItem> m_RewardShard;
    /// True in an NPC's dialog, which has the next two.
    bool m_IsTaskChaseFrame = true;
    Ref<DialogueTextureCmp> m_NPCIcon;
    Ref<TextWidget> m_NpcName;
    // Optional
    /// Today's remaining hunts.
    Ref<TextWidget> m_CanReceiveNumLabel;
    Ref<SceneObject> m_GiveUpBtn;
    /// Takes the panel's place when the last hunt has been given up.
    Ref<SceneObject> m_DefaultTip;

    const std::string& TaskPath() const { return m_taskPath; }
    /// "tasks.1001"; any other path hides the panel.
    void SetTaskPath(std::string path);

    void OnTaskBtnClick();
    void OnGiveUpTaskBtnClick();
    /// The callback for TaskManager::RequestFinish.
    void OnFinishTask(QZ::Lumox::Response& response);

    static void TriggerTaskHantMonster(const std::string& taskId);
    /// Plays the dialogue of accepting or of handing in. Without a template, the callback doesn't run.
    static void TriggerTaskDialogue(const std::string& taskId, bool isAccept, const Delegate<void()>& callback = {});
    /// Opens the dialog of the next main task, if the NPC who took this one has it.
    static void DoShowNextTaskUI(const std::string& completedTaskId);

private:
    using Response = QZ::Lumox::Response;

    void ShowTask();
    void ShowNpc(const TaskTemplate& task);
    void ShowRewards(const TaskTemplate& task);
    void CloseScreen() const;
    void AcceptTask();
    void CompleteTask();
    /// Shows the spinner, and gives the request's callback, which calls the method on success.
    Delegate<void(Response&)> Await(std::string errorPrefix, void (TaskController::*onSuccess)());
    void OnAcceptTask();
    void OnCompleteTask();
    void OnGiveUpTask();

    std::string m_taskPath;
    std::string m_taskId;
    std::string task_state = TaskSystem::ACCEPTABLE;
    bool TaskRequestProcessing = false;
    /// The player's level when the task was handed in.
    int32_t rewardLevel = 0;
};

}  // namespace game
