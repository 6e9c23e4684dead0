#pragma once

#include "features/tasks/RewardStageData.h"

namespace game {

/// The stages of a time-limited activity in the table's order, none of them claimable yet.
std::vector<RewardStageData> ReadWelfareStages(int32_t activityId);

/// The flag at a path below "user_prize_data" of the player's data; false when it is missing.
bool GetPrizeFlag(const std::string& path);
void SetPrizeFlag(const std::string& path, bool isClaimed = true);

}  // namespace game
