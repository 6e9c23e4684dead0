#pragma once

#include "features/tasks/RewardStageData.h"

namespace game {

/// The stages of a time-limited activity, in the order of the table. All are marked as not reached yet.
std::vector<RewardStageData> ReadWelfareStages(int32_t activityId);

/// Reads a flag below "user_prize_data" in the player's data; false if it is missing.
bool GetPrizeFlag(const std::string& path);
void SetPrizeFlag(const std::string& path, bool isClaimed = true);

}  // namespace game
