/*
 * Turns the stages of an activity into reward data and gives the welfare pages one place to read
 * and write their claimed flags. Both flag functions add the same prefix, so callers pass paths
 * such as "weekend_reward.600202".
 */
#include "features/welfare/WelfareStages.h"

#include "features/activities/ActivityRules.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"

namespace game {

std::vector<RewardStageData> ReadWelfareStages(int32_t activityId) {
    std::vector<RewardStageData> stages;
    for (const auto& stage : EventTemplateManager::Instance().GetTimeLimitActivityStages(activityId)) {
        // ReceiveState keeps its default here; a page that needs another state sets it afterwards,
        // as SevendayAwardController::Show does.
        stages.push_back({.Id = stage->id, .Stage = stage->stage, .Awards = ActivityRules::GetAwards(*stage)});
    }
    return stages;
}

bool GetPrizeFlag(const std::string& path) {
    bool isSet = false;
    DataLookupsCache::Instance().SearchDataByID("user_prize_data." + path, isSet);
    return isSet;
}

void SetPrizeFlag(const std::string& path, bool isClaimed) {
    DataLookupsCache::Instance().CacheData("user_prize_data." + path, isClaimed);
}

}  // namespace game
