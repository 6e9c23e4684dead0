/*
 * Answers questions about the player's tasks, tells the player about rewards and handles the
 * replies to task requests. States come from the player's data, under the task's id, while types
 * and rewards also come from the templates. Successful replies go through MergeReply into the
 * cached data, from which later queries read. The guide gets its answers about tasks from here
 * too.
 */
#include "features/tasks/TaskSystem.h"

#include "content/texts/Formats.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/text/Text.h"
#include "features/common/ActivityUtil.h"
#include "features/common/GameItemUtil.h"
#include "features/guide/nodes/CommonConditionParse.h"
#include "features/tasks/TaskManager.h"
#include "features/tasks/TaskStaticData.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/widgets/DataLookup.h"
#include "scenes/npcs/NpcTaskDataLookup.h"
#include "service/Hooks.h"
#include "service/Response.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>
#include <cmath>

namespace game::TaskSystem {

using namespace QZ;

std::string GetTaskTypeString(eTaskType type) {
    switch (type) {
        case eTaskType::Main: return "ID_MAIN_LINE";
        case eTaskType::Branch: return "ID_TASK_BRANCH";
        case eTaskType::Normal: return "ID_DAY_NORMAL";
        case eTaskType::Hant: return "ID_HANT";
        case eTaskType::Transfer: return "ID_TRANSFER";
        // Covers None as well as types without a name of their own.
        default: return "ID_ILLEGAL";
    }
}

static std::string DescribeForGuide(const std::string& taskId) {
    const std::string state = GetState(taskId);
    if (IsDone(state)) return CommonConditionParse::TaskFinish;
    // Other states count as not taken, as does a task that the player doesn't have, for which
    // GetState returns an empty text.
    return state == RUNNING ? CommonConditionParse::TaskRuning : CommonConditionParse::TaskNo;
}

// Registers functions rather than values, so the guide gets the state at the moment it asks.
static const Lumox::HubStart answerGuide("TaskSystem", [](const Lumox::Config&) {
    NodeMessageManager& guide = NodeMessageManager::GetInstance();
    guide.SetAnswer(eConditionMessage::GetTaskProgress, DescribeForGuide);
    guide.SetAnswer(eConditionMessage::TaskReceiveNum, [](const auto&) { return ToText(GetCompleteTaskNum()); });
});

std::string GetIdOfPath(std::string_view dataID) {
    return Replace(dataID, TaskStaticData::TaskPrefix, "");
}

// Returns an empty text for a missing task. It equals none of the states, so IsDone is false for
// it.
std::string GetState(const std::string& taskId) {
    const std::string state = Dot::String(TaskStaticData::TaskPrefix + taskId + ".state", GetPlayerData(), "");
    if (state.empty()) Debug::LogError("not find task for taskid:{0}", taskId);
    return state;
}

bool IsDone(std::string_view state) {
    return state == FINISHED || state == COMPLETED;
}

bool GetIsFinished(const std::string& taskId) {
    return IsDone(GetState(taskId));
}

static bool IsOfType(const Value& task, eTaskType type) {
    return Dot::Integer("task_type", task, 0) == int32_t(type);
}

// None stands for every type. An empty state stands for running, acceptable and finished tasks, so
// completed ones must be asked for by name. At least one of the two must be given.
std::vector<std::string> FindTasks(std::string_view path, eTaskType type, std::string_view state) {
    std::vector<std::string> ids;
    if (type == eTaskType::None && state.empty()) {
        Debug::LogWarning("type and state cannot both none");
        return ids;
    }
    const Value found = DataLookup::GetLookupData<Value>(path);
    const Table* tasks = found.As<Table>();
    if (!tasks) return ids;
    for (const auto& [id, task] : *tasks) {
        if (type != eTaskType::None && !IsOfType(task, type)) continue;
        const std::string own = Dot::String("state", task, "");
        const bool isLive = own == RUNNING || own == ACCEPTABLE || own == FINISHED;
        if (state.empty() ? isLive : own == state) ids.push_back(id);
    }
    return ids;
}

std::optional<MainTaskNpc> GetMainTaskNpc() {
    const auto ids = FindTasks("tasks", eTaskType::Main);
    // Uses the first main task found. Without one, or without its template, there is no NPC to
    // name.
    const auto task = ids.empty() ? nullptr : TaskTemplateManager::Instance().GetTask(ids[0]);
    if (!task) return std::nullopt;
    const auto [scene, npc] = GetTaskNpc(*task, GetState(ids[0]));
    return MainTaskNpc{ids[0], scene, npc};
}

/// Logs an error and returns nothing if the player has no table of tasks.
static std::optional<std::vector<std::string>> GetDailyStates() {
    const Table* tasks = GetPlayerData()["tasks"].As<Table>();
    if (!tasks) {
        Debug::LogError("SearchData tasks fail");
        return std::nullopt;
    }
    std::vector<std::string> states;
    for (const auto& [id, task] : *tasks) {
        const std::string state = Dot::String("state", task, "");
        // Only tasks of type Normal count as daily, and those without a state are left out.
        if (IsOfType(task, eTaskType::Normal) && !state.empty()) states.push_back(state);
    }
    return states;
}

int32_t GetCompleteTaskNum() {
    const auto states = GetDailyStates();
    // Counts FINISHED only: with two finished tasks and one completed, the result is 2.
    return states ? int32_t(std::ranges::count(*states, FINISHED)) : 0;
}

bool GetHasCanReceiveTask() {
    return GetCompleteTaskNum() > 0;
}

bool GetTaskAllCompleted() {
    const auto states = GetDailyStates();
    // With a table but no daily tasks this is true, as 0 equals 0. Without a table it is false.
    return states && std::ranges::count(*states, COMPLETED) == std::ssize(*states);
}

bool GetIsActiveGainBuff() {
    // A missing buff reads as expired at 0, so it isn't active.
    return Dot::Double("player.currentBuff.expireTime", GetPlayerData(), 0) > Time::Now();
}

float GetTaskRewardMultiple(int32_t taskId) {
    const auto task = TaskTemplateManager::Instance().GetTask(taskId);
    // Only tasks of type Hant are multiplied by the activity; others, and unknown ones, keep 1.
    return task && task->task_type == eTaskType::Hant ? ActivityUtil::GetTimeLimitActivityMul(HANT_ACTIVITY_ID) : 1;
}

// Rounds the multiple to two decimals before it is applied: 1.2 times 50 shows 60, not 60.000002.
// An amount of 0 shows no message.
static void ShowAmount(int32_t message, int32_t amount, float multiple) {
    // A float like 1.2 has a tail of digits as a double.
    const double product = std::round(multiple * 100.0) / 100 * amount;
    if (product > 0) ShowMessage(message, {{"0", product}});
}

static void ShowShards(const TaskTemplate& task, float multiple) {
    // Shards are whole, so the fraction is dropped: 1.5 times 3 gives 4. Below 1 there is nothing
    // to show.
    const auto count = int64_t(multiple * task.shard_count);
    if (task.hero_shard == 0 || count < 1) return;
    const auto hero = CharacterTemplateManager::Instance().GetHeroInfo(GameItemUtil::ToHeroInfoId(task.hero_shard));
    if (hero) ShowMessage(902035, {{"0", Localizer::AddTail(hero->name, "ID_HERO_SHARD_FIX")}, {"1", count}});
}

// The level matters only for experience and gold. It is passed in, so a caller can name the level
// for which the reward was given.
void ShowTaskRewardsMessage(int32_t taskId, int32_t level) {
    const auto task = TaskTemplateManager::Instance().GetTask(taskId);
    if (!task) return;
    const float multiple = GetTaskRewardMultiple(taskId);
    ShowAmount(902041, TaskStaticData::GetExpRewardNum(taskId, level), multiple);
    ShowAmount(901033, TaskStaticData::GetGoldRewardNum(taskId, level), multiple);
    ShowAmount(901034, TaskStaticData::GetHcRewardNum(taskId), multiple);
    for (const auto& [id, quantity] : TaskStaticData::GetItemReward(taskId)) {
        // Cut to whole items, as with the shards.
        const auto count = int64_t(multiple * quantity);
        if (count > 0) ShowMessage(901032, {{"0", GameItemUtil::GetNameWithColor(id, "gaminventory")}, {"1", count}});
    }
    ShowShards(*task, multiple);
}

// Returns true if the reply was merged. A fatal failure is shown to the player even if tellsPlayer
// is false, but it isn't logged here, and neither is a dropped reply.
bool MergeReply(const Lumox::Response& response, std::string_view errorPrefix, bool tellsPlayer) {
    if (response.sucessful) {
        DataLookupsCache::Instance().CacheData(response.hashtable());
        return true;
    }
    if (!response.fatal && !response.dropped) Debug::LogError("{0}{1}", errorPrefix, response.error);
    // Without a message, the button that sent the request would seem dead.
    if (tellsPlayer || response.fatal) eResponseCodeUIExtensions::CheckAndShowModal(response);
    return false;
}

// Reports a chat message in the world channel for the first running daily task that asks for one.
// Messages in other channels do nothing.
void RequestChatTaskFinish(int32_t channel) {
    constexpr int32_t kWorldChannel = 1;
    if (channel != kWorldChannel) return;
    for (const std::string& id : FindTasks("tasks", eTaskType::Normal, RUNNING)) {
        const auto task = TaskTemplateManager::Instance().GetTask(id);
        // The template holds the parameter as text, so the enum's number is turned into text for
        // the comparison.
        if (!task || task->target_parameter_1 != ToText(int32_t(eTaskSpecialType::WORLD_CHAT))) continue;
        const auto merge = [](Lumox::Response& response) { MergeReply(response, "Error in talkInWorld: ", false); };
        // Returns after the first match, so one message sends at most one request.
        return Lumox::TaskManager::Instance().RequestChatTaskFinish(task->task_id, merge);
    }
}

}  // namespace game::TaskSystem
