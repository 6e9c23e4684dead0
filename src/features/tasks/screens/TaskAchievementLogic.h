#pragma once

#include "features/tasks/screens/TaskChestLogic.h"

namespace engine {
class ProgressBar;
}

namespace game {

/// The growth value from main tasks, with the chest of the next stage that hasn't been claimed.
class TaskAchievementLogic : public TaskChestLogic {
    DESCRIBE(TaskAchievementLogic, TaskChestLogic)
public:
    Ref<TextWidget> m_ProgressLabel;
    Ref<ProgressBar> m_AchievementProgressBar;
    Ref<UIServerRequest> m_ReceiveChestRequest;
    GameChest m_Chest;
    int32_t ActivityId = 7001;

    void UpdateChest() override;
    /// The last stage stays once it has been claimed.
    size_t GetCurrentStageIndex() const;
    void OnChestClick();
};

}  // namespace game
