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

/// The panel of one task, in an NPC's dialog or on the task screen. Its button accepts, continues or hands in the task.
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
    /// The rewards: items, and the shards of a hero.
    std::vector<Ref<UIShowItem>> m_RewardItems;
    Ref<UIShowItem> m_RewardShard;
    /// True in an NPC's dialog. Only that uses the next two fields.
    bool m_IsTaskChaseFrame = true;
    Ref<DialogueTextureCmp> m_NPCIcon;
    Ref<TextWidget> m_NpcName;
    // Optional
    /// Today's remaining hunts.
    Ref<TextWidget> m_CanReceiveNumLabel;
    Ref<SceneObject> m_GiveUpBtn;
    /// Shown instead of the panel when the player has given up the last hunt.
    Ref<SceneObject> m_DefaultTip;

    const std::string& TaskPath() const { return m_taskPath; }
    /// A path like "tasks.1001". Any other path hides the panel.
    void SetTaskPath(std::string path);

    void OnTaskBtnClick();
    void OnGiveUpTaskBtnClick();
    /// The callback for TaskManager::RequestFinish.
    void OnFinishTask(QZ::Lumox::Response& response);

    static void TriggerTaskHantMonster(const std::string& taskId);
    /// Plays the dialogue for accepting or handing in the task. Without a template, the callback isn't called.
    static void TriggerTaskDialogue(const std::string& taskId, bool isAccept, const Delegate<void()>& callback = {});
    /// Opens the dialog of the next main task, if the same NPC gives it.
    static void DoShowNextTaskUI(const std::string& completedTaskId);

private:
    using Response = QZ::Lumox::Response;

    void ShowTask();
    void ShowNpc(const TaskTemplate& task);
    void ShowRewards(const TaskTemplate& task);
    void CloseScreen() const;
    void AcceptTask();
    void CompleteTask();
    /// Shows the spinner, and returns the callback for a request, which calls onSuccess if the request succeeds.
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
