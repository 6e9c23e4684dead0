#pragma once

#include "core/Names.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"

#include <cstdint>
#include <string>
#include <vector>

namespace game {

struct TaskRewardItem {
    std::string m_ItemID;
    int32_t m_ItemNum = 0;
};

/// The rewards of a task at a level, before multipliers. A task without a template has no rewards.
namespace TaskStaticData {

inline constexpr char TaskPrefix[] = "tasks.";

int32_t GetExpRewardNum(int32_t taskId, int32_t level = BalanceResourceUtil::GetUserLevel());
int32_t GetGoldRewardNum(int32_t taskId, int32_t level = BalanceResourceUtil::GetUserLevel());
int32_t GetHcRewardNum(int32_t taskId);
std::vector<TaskRewardItem> GetItemReward(int32_t taskId);

}  // namespace TaskStaticData

}  // namespace game
