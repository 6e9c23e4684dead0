/*
 * Draws a points bar with a single chest that moves on from stage to stage. The points and the
 * claim flags come from the player's data, the thresholds from the activity's stages. A click goes
 * to the base class, whose reply handler calls UpdateChest again and so brings up the next stage.
 */
#include "features/tasks/screens/TaskAchievementLogic.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/TextWidget.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "playerdata/widgets/UIServerRequest.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TaskAchievementLogic, m_ProgressLabel, m_AchievementProgressBar, m_ReceiveChestRequest, m_Chest,
                 ActivityId, OnChestClick)

static constexpr char kPoints[] = "user_prize_data.taskacm.curr";
static constexpr char kClaims[] = "user_prize_data.taskacm_reward";

// Finds the highest claimed id and returns the position after it. With stages 11, 12 and 13, of
// which 11 and 12 are claimed, the result is 2; once 13 is claimed as well, it stays 2.
size_t TaskAchievementLogic::GetCurrentStageIndex() const {
    // An empty optional is less than any number, so std::max needs no special case for the first
    // id.
    std::optional<int32_t> lastClaimed;
    for (const auto& [key, flag] : GetLookupData<Table>(kClaims)) {
        const auto id = ParseInt32(key);
        if (!id) Debug::LogError("parse taskacm_reward.stage.key fail");
        else if (flag != Value(false)) lastClaimed = std::max(lastClaimed, id);
    }
    if (!lastClaimed) return 0;
    const auto stages = EventTemplateManager::Instance().GetTimeLimitActivityStages(ActivityId);
    for (size_t i = 0; i < stages.size(); ++i) {
        if (stages[i]->id == lastClaimed) return std::min(i + 1, stages.size() - 1);
    }
    return 0;
}

void TaskAchievementLogic::UpdateChest() {
    const auto stages = EventTemplateManager::Instance().GetTimeLimitActivityStages(ActivityId);
    const size_t index = GetCurrentStageIndex();
    // Also catches an activity without stages, for which the index is 0.
    if (index >= stages.size()) return Debug::LogError("CurrentIndex <= -1 || CurrentIndex >= stageCount");
    const auto points = GetLookupData<int32_t>(kPoints);
    m_Chest.SetUI(ReadStage(*stages[index], points, kClaims));
    m_ProgressLabel->SetText(Format("{0}/{1}", points, stages[index]->stage));
    m_AchievementProgressBar->SetValue(GetShare(points, stages[index]->stage));
    m_ChestRoot->SetActive(true);
}

void TaskAchievementLogic::OnChestClick() {
    OpenChest(m_Chest, *m_ReceiveChestRequest, kClaims,
              Localizer::Format("ID_TASK_CHEST_NEEDS_GROWTH", m_Chest.StageData.Stage));
}

}  // namespace game
