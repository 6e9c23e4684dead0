#pragma once

#include "features/tasks/screens/TaskChestLogic.h"

namespace engine {
class ProgressBar;
}

namespace game {

/// The chests for today's activity points, and the one for the week's daily tasks.
class TaskNormalLivenessLogic : public TaskChestLogic {
    DESCRIBE(TaskNormalLivenessLogic, TaskChestLogic)
public:
    Ref<TextWidget> m_CurrLivenessLabel;
    Ref<TextWidget> m_LeftWeekRewardCountLabel;
    Ref<ProgressBar> m_LivenessProgressBar;
    Ref<UIServerRequest> m_ReceiveChestRequest;
    Ref<UIServerRequest> m_ReceiveWeekChestRequest;
    /// The chests of the stages. Spare ones are hidden.
    std::vector<GameChest> m_Chests;
    GameChest m_WeekRewardChest;
    int32_t ActivityId = 7101;
    int32_t WeekActivityId = 7201;

    void UpdateChest() override;
    void UpdateWeekReward();
    int32_t GetLeftWeekRewardTaskNum() const;
    void OnChestClick(int32_t slot);
    void OnWeekChestClick();
};

}  // namespace game
