#include "engine/base/system/DateTime.h"
#include "engine/base/text/Text.h"
#include "practice/handlers/Rewards.h"

#include <map>

namespace practice {

namespace {

using namespace QZ;
using Rewards::Put;

const std::string kPrizes = "user_prize_data.";
/// The event that counts the days on which the player comes back.
const std::string kDailyVisit = "tl_acs.4002.";

/// The fields that begin each day with this value, wherever they stand in a player's data.
const std::map<std::string, Value> kDailyFields = {
    // Gifts
    {"is_signed", false},
    {"is_draw", false},
    {"is_shared", false},
    {"is_draw_share_reward", false},
    {"is_draw_daily_reward", false},
    {"is_draw_daily_vip", false},
    {"is_draw_daily_vigor1", false},
    {"is_draw_daily_vigor2", false},
    {"hasBox", false},
    {"isHaveSendVigor", false},
    // Battles and help
    {"c_times", 0},
    {"current_times", 0},
    {"buy_times", 0},
    {"usedTimes", 0},
    {"buyTimes", 0},
    {"bounty_times", 0},
    {"haveResetNum", 0},
    {"haveBattleNum", 0},
    {"haveEscortAndRobTimes", 0},
    {"haveFreeRefreshNum", 0},
    {"haveApplyNum", 0},
    {"haveHelpNum", 0},
    {"haveVigorSendNum", 0},
    {"haveVigorReceiveNum", 0},
    {"mailTimes", 0},
    {"changeUserCost", 0},
    {"refreshCount", 0},
    {"actionCount", 0},
    {"todayDonated", Table{{"gold", 0}, {"hc", 0}, {"times", 0}}},
    {"todayDonateDegree", 0},
};
constexpr const char* kDailyCounts[] = {"user_prize_data.taskliveness.curr",
                                        "user_prize_data.liveness.curr",
                                        "practicePvp.ladder.today",
                                        "limit_state.buy_limit.gold.current",
                                        "limit_state.buy_limit.vigor.current",
                                        "limit_state.refining.current",
                                        "lottery.gold.times"};

// Tables with a flag for each claimed stage.
constexpr const char* kDailyStages[] = {"liveness_reward", "liveness.activity", "taskliveness_reward"};
constexpr const char* kWeeklyStages[] = {"weekend_reward", "taskliveness_week_reward"};

/// Returns the daily fields of the data with their new values.
Table Renew(const Table& data) {
    Table renewed;
    for (const auto& [name, value] : data) {
        const auto field = kDailyFields.find(name);
        const Table* part = value.As<Table>();
        const Table changes = part ? Renew(*part) : Table();
        if (field != kDailyFields.end()) renewed.Set(name, field->second);
        else if (!changes.Empty()) renewed.Set(name, changes);
    }
    return renewed;
}

DateTime ToLocalDay(int64_t seconds) {
    return DateTime::FromUnixSeconds(double(seconds)).ToLocal().Date();
}

DateTime GetMonday(const DateTime& day) {
    return day - TimeSpan::FromDays((day.DayOfWeek() + 6) % 7);
}

/// Sets flags to false instead of removing them, since clients merge the changes into their data.
void Unclaim(const Table& result, const Table& player, const std::string& stages) {
    for (const auto& [stage, isClaimed] : Dot::Object(kPrizes + stages, player, Table()))
        Put(result, kPrizes + stages + "." + stage, false);
}

void RestartDailyTasks(const Table& result, const Table& player) {
    constexpr int kDailyTask = 3;
    for (const auto& [id, task] : Dot::Object("tasks", player, Table())) {
        if (Dot::Integer("task_type", task, 0) != kDailyTask) continue;
        Put(result, "tasks." + id + ".state", "running");
        Put(result, "tasks." + id + ".event_count.current_num", 0);
    }
}

/// What can be won in the spring grows each day, up to three times the first day's amount. The treasury always has what
/// its levels promise.
void FillResourceBattles(const Table& result, const Table& player) {
    constexpr int kFullProgress = 3;
    const std::string spring = "special_activity.9002.progressbar";
    Put(result, spring, std::min(Dot::Integer(spring, player, 0) + 1, kFullProgress));
    Put(result, "special_activity.9001.progressbar", 1);
}

void HealWorldBoss(const Table& result, const Table& player) {
    Put(result, "world_boss",
        Table{{"blood", Table{{"l", Dot::Find("world_boss.blood.m", player)}}},
              {"rt", 0},
              {"rankdata", Table{{"r", 0}, {"d", 0}, {"ranks", List()}}}});
}

/// Replaces the limited events that are over by the present ones.
void RenewEvents(const Table& result, const Table& player, const Table& events) {
    for (const auto& [id, event] : events) {
        const std::string path = "tl_acs." + id;
        if (Dot::Long(path + ".e", player, 0) == Dot::Long("e", event, 0)) continue;
        Put(result, path, event);
        for (const auto& [stage, claims] : Dot::Object(path + ".stages", player))
            Put(result, path + ".stages." + stage, 0);
    }
}

/// The server makes this request itself, before a player's first request of a day. "events" are those of the week.
const Handler beginDay("/practice/beginDay", [](const Table& request, const Table& player) -> Table {
    const int64_t now = Dot::Long("now", player, 0);
    const DateTime last = ToLocalDay(Dot::Long("last", request, 0)), today = ToLocalDay(now);
    const Table result = Renew(player);
    for (const char* stages : kDailyStages) Unclaim(result, player, stages);
    for (const char* count : kDailyCounts) Put(result, count, 0);
    RestartDailyTasks(result, player);
    FillResourceBattles(result, player);
    HealWorldBoss(result, player);
    RenewEvents(result, player, Dot::Object("events", request));
    for (const char* count : {"current", "total"}) Rewards::AddAt(result, player, kDailyVisit + count, 1);
    // The client counts the claims here, and doesn't read their values.
    Put(result, kPrizes + "online_reward", Value());
    Put(result, kPrizes + "daily_login.next_ts_online", now);
    Rewards::AddAt(result, player, kPrizes + "daily_login.login_day_count", 1);

    if (GetMonday(last) != GetMonday(today)) {
        for (const char* stages : kWeeklyStages) Unclaim(result, player, stages);
        Put(result, kPrizes + "taskliveness.weekFinishNum", 0);
    }
    if (last.Month() != today.Month() || last.Year() != today.Year()) {
        Put(result, kPrizes + "sign_in.count", 0);
        Put(result, kPrizes + "sign_in.additional_count", 0);
    }
    return result;
});

}  // namespace

}  // namespace practice
