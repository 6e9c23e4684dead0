#pragma once

#include "ui/framework/stack/UIController.h"

namespace game {

class TaskController;

/// The view "TaskChase", in which an NPC gives a task or takes it back. Its parameter is {"taskid": "tasks.1001"}.
class NpcInfoUI : public UIController {
    DESCRIBE(NpcInfoUI, UIController)
public:
    Ref<TaskController> m_TaskController;

    void OnTaskBtnClick();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    void OnCancelButtonClick() override;
};

}  // namespace game
