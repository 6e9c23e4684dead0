#pragma once

#include "features/tasks/screens/TaskChestLogic.h"

namespace engine {
class ProgressBar;
}

namespace game {

/// Shows the growth points from main tasks, and the chest of the first stage that hasn't been claimed.
class TaskAchievementLogic : public TaskChestLogic {
    DESCRIBE(TaskAchievementLogic, TaskChestLogic)
public:
    Ref<TextWidget> m_ProgressLabel;
    Ref<ProgressBar> m_AchievementProgressBar;
    Ref<UIServerRequest> m_ReceiveChestRequest;
    GameChest m_Chest;
    int32_t ActivityId = 7001;

    void UpdateChest() override;
    /// If all stages were claimed, returns the last one.
    size_t GetCurrentStageIndex() const;
    void OnChestClick();
};

}  // namespace game
