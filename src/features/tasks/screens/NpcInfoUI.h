#pragma once

#include "ui/framework/stack/UIController.h"

namespace game {

class TaskController;

/// "TaskChase": an NPC gives a task, or takes it back. Opened with {"taskid": "tasks.1001"}.
class NpcInfoUI : public UIController {
    DESCRIBE(NpcInfoUI, UIController)
public:
    Ref<TaskController> m_TaskController;

    void OnTaskBtnClick();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    void OnCancelButtonClick() override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
