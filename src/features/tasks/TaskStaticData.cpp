/*
 * Looks up a task's rewards in its template. Experience and gold grow with the level, while hc and
 * items are fixed. Unknown tasks give 0 or an empty list.
 */
#include "features/tasks/TaskStaticData.h"

#include "engine/base/maths/Clamp.h"
#include "gamedata/templates/progress/TaskTemplateManager.h"

namespace game::TaskStaticData {

// The first number is the base and the second is added per level: {100, 20} at level 5 gives 200.
// The sum is made in 64 bits and then clamped, so large values don't overflow.
static int32_t AtLevel(const std::array<int32_t, 2>& reward, int32_t level) {
    return ClampToInt32(reward[0] + int64_t(reward[1]) * level);
}

int32_t GetExpRewardNum(int32_t taskId, int32_t level) {
    const auto task = TaskTemplateManager::Instance().GetTask(taskId);
    return task ? AtLevel(task->xp, level) : 0;
}

int32_t GetGoldRewardNum(int32_t taskId, int32_t level) {
    const auto task = TaskTemplateManager::Instance().GetTask(taskId);
    return task ? AtLevel(task->gold, level) : 0;
}

int32_t GetHcRewardNum(int32_t taskId) {
    const auto task = TaskTemplateManager::Instance().GetTask(taskId);
    return task ? task->hc : 0;
}

std::vector<TaskRewardItem> GetItemReward(int32_t taskId) {
    std::vector<TaskRewardItem> items;
    const auto task = TaskTemplateManager::Instance().GetTask(taskId);
    if (!task) return items;
    for (const auto& [id, quantity] : task->rewards.Items) items.push_back({ToText(id), quantity});
    return items;
}

}  // namespace game::TaskStaticData
