/*
 * Answers requests about tasks, reward chests, land fights and the compute buff. Each handler gets
 * the request and the player's data, and returns a table of changes or a refusal. The task
 * handlers differ only in their path and the two states they pass to Advance, which checks the
 * stored state before it writes the new one. Completing a task gives its reward and opens the
 * tasks that follow it. Those rewards also raise the counters that ClaimChest later compares with
 * the stages of the chests.
 */
#include "core/json/JSON.h"
#include "engine/base/system/DateTime.h"
#include "engine/base/text/Text.h"
#include "gamedata/schema/Event.h"
#include "gamedata/schema/Task.h"
#include "practice/Handler.h"
#include "practice/Tables.h"
#include "practice/handlers/Rewards.h"

namespace practice {
namespace {

using namespace QZ;
using namespace VQ::DataCache;
using namespace Rewards;

constexpr int kMainTask = 1;
constexpr int kDailyTask = 3;
constexpr int kTalkTarget = 1;

// The two amounts are a base and a rise per level, so {100, 20} gives 200 at level 5. A missing
// list, or one of another length, gives 0.
int AtLevel(const flatbuffers::Vector<int32_t>* amounts, int level) {
    return amounts && amounts->size() == 2 ? amounts->Get(0) + amounts->Get(1) * level : 0;
}

void Reward(const Table& result, const TaskInfo& task, const Table& player) {
    // XP and gold both use this one reading, so a level gained from the XP doesn't raise the gold
    // of the same task.
    const int level = Dot::Integer("level", player, 1);
    TrainPlayer(result, player, AtLevel(task.Xp(), level));
    CelebrateLevel(result);
    GiveReward(result, player, "res", "gold", AtLevel(task.Gold(), level));
    GiveReward(result, player, "res", "hc", task.Hc());
    GiveReward(result, player, "gaminventory", GetString(task.Reward1()), task.Count1());
    GiveReward(result, player, "gaminventory", GetString(task.Reward2()), task.Count2());
    GiveReward(result, player, "heroshard", GetString(task.HeroShard()), task.ShardCount());
    if (task.TaskType() == kMainTask) AddAt(result, player, "user_prize_data.taskacm.curr", task.AchievementPoint());
    // Activity points, buff time and the weekly count come only from daily tasks.
    if (task.TaskType() != kDailyTask) return;
    AddAt(result, player, "user_prize_data.taskliveness.curr", task.ActivityPoint());
    AddAt(result, player, "player.buffPool.duration", task.ComputeBuff());
    AddAt(result, player, "user_prize_data.taskliveness.weekFinishNum", 1);
}

/// Changes the state of the task in the request, and applies the consequences, such as rewards.
Table Advance(const Table& request, const Table& player, const std::string& from, const std::string& to) {
    const std::string id = Dot::String("task_id", request, "");
    const std::string path = "tasks." + id;
    // This also stops repeated requests: once a task is stored as "completed", it no longer
    // matches "finished" and isn't rewarded again. A task the player doesn't have reads as "",
    // which no handler passes as the expected state.
    if (Dot::String(path + ".state", player, "") != from) return Handler::Refuse("This task has changed already");

    const Table result;
    Put(result, path + ".state", to);
    // The counter is filled up to its target, so that it agrees with the finished state however
    // far it had come.
    if (to == "finished")
        Put(result, path + ".event_count.current_num", Dot::Integer(path + ".event_count.target_num", player, 1));
    const EntityTables<VQ::DataCache::Task> tables("Task");
    for (const TaskInfo* task : *tables->Tasks()) {
        const std::string rowId = GetString(task->TaskId());
        // A talk task doesn't stay in the running state: this Put comes after the one above and
        // replaces its "running", so the task can be completed right after it is accepted.
        if (rowId == id && to == "running" && task->TargetType() == kTalkTarget)
            Put(result, path + ".state", "finished");
        if (to != "completed") continue;
        if (rowId == id) Reward(result, *task, player);
        // The loop goes on after the completed task is found, since the tasks that name it as
        // their PreTask can be in any row, and there can be several.
        if (GetString(task->PreTask()) != id) continue;
        Put(result, "tasks." + rowId,
            Table{{"task_id", rowId}, {"task_type", task->TaskType()}, {"state", "acceptable"}});
    }
    return result;
}

Table ClaimChest(const Table& request, const Table& player, const std::string& points, const std::string& claims) {
    const int id = Dot::Integer("stage_id", request, 0);
    // With the claims "taskliveness_reward" and the stage id 12, the flag is
    // "user_prize_data.taskliveness_reward.12".
    const std::string flag = "user_prize_data." + claims + "." + ToText(id);
    const EntityTables<VQ::DataCache::Event> events("Event");
    for (const auto* stage : *events->TimeLimitActivityStage()) {
        const bool isReached = Dot::Integer("user_prize_data." + points, player, 0) >= stage->Stage();
        // An unknown id, too few points and an earlier claim all lead to the same refusal below.
        // Equal points are enough: 60 points reach a stage of 60.
        if (stage->Id() != id || !isReached || Dot::Bool(flag, player, false)) continue;
        const Table result;
        Put(result, flag, true);
        GiveStageReward(result, player, id);
        return result;
    }
    return Handler::Refuse("This chest can't be claimed");
}

/// A victory on the land also finishes the hunts for the beaten monsters.
const Handler fight("/scenes/mainland/requestPvECombatTransition", [](const Table& request, const Table& player) {
    // The enemy group is a string with JSON of its own, so it needs a separate parse. Without it,
    // the list is empty and no hunt advances.
    const Value beaten = JSON::Parse(Dot::String("enemyGroup", request, "[]"));
    const Table won;
    const EntityTables<VQ::DataCache::Task> tables("Task");
    for (const TaskInfo* task : *tables->Tasks()) {
        if (GetString(task->TargetParameter1()) != Dot::String("mainlands.name", player, "")) continue;
        // There is no break, so a monster that occurs twice in the group calls CountTowards twice
        // for its task.
        for (const Value& monster : Dot::Array("", beaten)) {
            if (monster.ToText() == GetString(task->TargetParameter2()))
                CountTowards(won, player, GetString(task->TaskId()));
        }
    }
    const Table battle{{"name", "ShortWin"}, {"combatType", "HantBattle"}, {"won", won}};
    return Table{{"@battle", battle}};
});

const Handler accept("/kqrtasks/accept", [](const Table& request, const Table& player) {
    return Advance(request, player, "acceptable", "running");
});
const Handler finish("/kqrtasks/finish", [](const Table& request, const Table& player) {
    return Advance(request, player, "running", "finished");
});
const Handler talk("/kqrtasks/finish/talkInWorld", [](const Table& request, const Table& player) {
    return Advance(request, player, "running", "finished");
});
const Handler complete("/kqrtasks/complete", [](const Table& request, const Table& player) {
    return Advance(request, player, "finished", "completed");
});
const Handler completeInMine("/kqrtasks/completeHM", [](const Table& request, const Table& player) {
    return Advance(request, player, "finished", "completed");
});
// Advance has no special case for "abandon", so only the state changes. Accepting the task is then
// refused, because that needs "acceptable".
const Handler giveUp("/kqrtasks/giveup", [](const Table& request, const Table& player) {
    return Advance(request, player, "running", "abandon");
});

const Handler liveness("/kqrtasks/livenessReward", [](const Table& request, const Table& player) {
    return ClaimChest(request, player, "taskliveness.curr", "taskliveness_reward");
});
const Handler week("/kqrtasks/livenessWeekReward", [](const Table& request, const Table& player) {
    return ClaimChest(request, player, "taskliveness.weekFinishNum", "taskliveness_week_reward");
});
const Handler achievement("/kqrtasks/achievementReward", [](const Table& request, const Table& player) {
    return ClaimChest(request, player, "taskacm.curr", "taskacm_reward");
});

const Handler activateBuff("/miner/activateComputeBuff", [](const Table&, const Table& player) {
    const int64_t now = DateTime::UtcNow().ToUnixSeconds();
    // Time left on a running buff is kept. With now at 1000 and a pool of 300, a buff that expires
    // at 1600 is extended to 1900, while one that expired at 400 starts afresh and ends at 1300.
    const int64_t from = std::max(now, Dot::Long("player.currentBuff.expireTime", player, 0));
    const Table boost{{"startTime", now}, {"expireTime", from + Dot::Integer("player.buffPool.duration", player, 0)}};
    // The pool is emptied in the same answer, because its whole duration has gone into the expiry
    // time.
    return Table{{"player", Table{{"currentBuff", boost}, {"buffPool", Table{{"duration", 0}}}}}};
});

}  // namespace
}  // namespace practice
