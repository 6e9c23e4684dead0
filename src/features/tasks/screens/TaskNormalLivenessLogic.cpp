/*
 * Fills a row of chests for activity points and a single chest for the number of tasks finished in
 * the week. UpdateChest reads the stages from the templates and the progress from the player's
 * data, and ReadStage turns both into the state that each chest keeps. The click handlers later
 * take their threshold from that kept state, so the chests must be filled before a click can give
 * the right text.
 */
#include "features/tasks/screens/TaskNormalLivenessLogic.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/TextWidget.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "playerdata/widgets/UIServerRequest.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TaskNormalLivenessLogic, m_CurrLivenessLabel, m_LeftWeekRewardCountLabel, m_LivenessProgressBar,
                 m_ReceiveChestRequest, m_ReceiveWeekChestRequest, m_Chests, m_WeekRewardChest, ActivityId,
                 WeekActivityId, OnChestClick, OnWeekChestClick)

static constexpr char kPoints[] = "user_prize_data.taskliveness.curr";
static constexpr char kWeekTasks[] = "user_prize_data.taskliveness.weekFinishNum";
static constexpr char kClaims[] = "user_prize_data.taskliveness_reward";
static constexpr char kWeekClaims[] = "user_prize_data.taskliveness_week_reward";

void TaskNormalLivenessLogic::UpdateChest() {
    const auto points = GetLookupData<int32_t>(kPoints);
    const auto stages = EventTemplateManager::Instance().GetTimeLimitActivityStages(ActivityId);
    // Chests and stages pair up by index: with five chests and four stages, the fifth chest is
    // hidden and isn't filled.
    for (size_t i = 0; i < m_Chests.size(); ++i) {
        m_Chests[i].Bg->SetActive(i < stages.size());
        if (i < stages.size()) m_Chests[i].SetUI(ReadStage(*stages[i], points, kClaims));
    }
    m_CurrLivenessLabel->SetText(points);
    // The threshold of the last stage is the full length of the bar. The check for an empty list
    // also keeps back() from running without an element.
    m_LivenessProgressBar->SetValue(stages.empty() ? 0 : GetShare(points, stages.back()->stage));
    UpdateWeekReward();
    m_ChestRoot->SetActive(true);
}

void TaskNormalLivenessLogic::UpdateWeekReward() {
    const auto stages = EventTemplateManager::Instance().GetTimeLimitActivityStages(WeekActivityId);
    m_WeekRewardChest.Bg->SetActive(!stages.empty());
    // Only the first stage of the weekly activity counts. The chest is filled before the label
    // below is set, because the remaining number is computed from the chest's stage.
    if (!stages.empty())
        m_WeekRewardChest.SetUI(ReadStage(*stages[0], GetLookupData<int32_t>(kWeekTasks), kWeekClaims));
    m_LeftWeekRewardCountLabel->SetText(GetLeftWeekRewardTaskNum());
}

// Taking the larger of stage and progress keeps the result from going below zero: stage 10 with 7
// done leaves 3, and with 12 done leaves 0. Negative progress counts as 0.
int32_t TaskNormalLivenessLogic::GetLeftWeekRewardTaskNum() const {
    const int32_t done = std::max(GetLookupData<int32_t>(kWeekTasks), 0);
    return std::max(m_WeekRewardChest.StageData.Stage, done) - done;
}

void TaskNormalLivenessLogic::OnChestClick(int32_t slot) {
    GameChest& chest = m_Chests.at(slot);
    OpenChest(chest, *m_ReceiveChestRequest, kClaims,
              Localizer::Format("ID_TASK_CHEST_NEEDS_LIVENESS", chest.StageData.Stage));
}

void TaskNormalLivenessLogic::OnWeekChestClick() {
    OpenChest(m_WeekRewardChest, *m_ReceiveWeekChestRequest, kWeekClaims,
              Localizer::Format("ID_TASK_CHEST_NEEDS_TASKS", GetLeftWeekRewardTaskNum()));
}

}  // namespace game
