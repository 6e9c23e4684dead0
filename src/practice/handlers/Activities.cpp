#include "engine/base/Format.h"
#include "practice/handlers/Rewards.h"

namespace practice {

namespace {

using namespace QZ;
using namespace Rewards;

struct Prize {
    const char* currency;
    int amount;
    const char* item = "";
    int itemCount = 0;
};

/// The rewards for the stages in tables/Event.json and tables/features/activities.json.
const std::map<int, Prize> kPrizes = {
    {300101, {"hc", 50}},     {300102, {"hc", 100, "1002", 3}},
    {300201, {"hc", 50}},     {300202, {"hc", 100}},
    {400101, {"gold", 2000}}, {400102, {"hc", 30}},
    {400201, {"gold", 1000}}, {400202, {"hc", 60}},
    {600301, {"gold", 1000}}, {600302, {"hc", 10}},
    {600303, {"hc", 30}},     {600401, {"hc", 200}},
    {600402, {"hc", 300}},    {600501, {"hc", 500}},
    {600502, {"hc", 700}},
};

/// Gives the player the prize for a stage, unless it was already claimed, and marks it as claimed at claimPath.
Table Pay(const Table& player, int stage, const std::string& claimPath, const Value& claimed = true) {
    const auto prize = kPrizes.find(stage);
    const Value& known = Dot::Find(claimPath, player);
    const bool isClaimed = known && known != Value(false);
    if (prize == kPrizes.end() || isClaimed) return Handler::Refuse("This reward can't be claimed");
    const Table result;
    Put(result, claimPath, claimed);
    const Prize& reward = prize->second;
    Add(result, player, reward.currency, reward.amount);
    if (reward.itemCount > 0) AddItem(result, player, reward.item, reward.itemCount);
    return result;
}

Table PayOnce(const Table& player, const Value& stage, const char* claims) {
    return Pay(player, Dot::Integer("", stage, 0), Format("user_prize_data.{0}.{1}", claims, stage));
}

const Handler getDaily("/activities/getDailyInfo", [](const Table&, const Table& player) -> Table {
    return {{"user_prize_data", Table{{"liveness", Dot::Object("user_prize_data.liveness", player)}}}};
});

const Handler getLimited("/activities/getTimeLimitInfo",
                         [](const Table&, const Table& player) -> Table { return {{"tl_acs", player["tl_acs"]}}; });

const Handler claimStage("/activities/drawStageReward", [](const Table& request, const Table& player) {
    const int64_t end = Dot::Long(Format("tl_acs.{0}.e", request["activityId"]), player, 0);
    if (end <= Dot::Long("now", player, 0)) return Handler::Refuse("This event is over");
    return Pay(player, Dot::Integer("stageId", request, 0),
               Format("tl_acs.{0}.stages.{1}", request["activityId"], request["stageId"]), 1);
});

const Handler claimChest("/sign_in/drawLivenessReward", [](const Table& request, const Table& player) {
    return PayOnce(player, request["stageId"], "liveness_reward");
});

const Handler claimLevel("/sign_in/drawLevelReward", [](const Table& request, const Table& player) {
    return PayOnce(player, request["stageId"], "level_reward");
});

const Handler claimRating("/sign_in/drawFightReward", [](const Table& request, const Table& player) {
    return PayOnce(player, request["stageId"], "battle_rating");
});

const Handler claimRebate("/sign_in/drawGrowPlanReward", [](const Table& request, const Table& player) {
    return PayOnce(player, request["achievementId"], "grow_plan_reward");
});

const Handler buyPlan("/sign_in/buyGrowPlan", [](const Table& request, const Table& player) {
    const int plan = Dot::Integer("planId", request, 0);
    const int cost = Dot::Integer(Format("grow_plan.configs.items.{0}.cost", plan), player, 0);
    if (GetAmount(player, "hc") < cost) return Handler::Refuse("Not enough diamonds");
    const Table result;
    Put(result, "user_prize_data.daily_login.grow_plan_id", plan);
    Add(result, player, "hc", -cost);
    return result;
});

const Handler getInstances("/specialactivity/getSpecialActivityInfo", [](const Table&, const Table& player) -> Table {
    return {{"special_activity", player["special_activity"]}};
});

const Handler fightInstance("/specialactivity/startChallenge", [](const Table& request, const Table& player) {
    constexpr int kTreasury = 9001, kYieldPerDifficulty = 5000, kFullProgress = 3;
    const int level = Dot::Integer("id", request, 0), activity = level / 100, difficulty = level % 100;
    const std::string path = Format("special_activity.{0}", activity);
    const int progress = std::min(Dot::Integer(path + ".progressbar", player, 0), kFullProgress);
    const int yield = kYieldPerDifficulty * difficulty * progress;

    const Table won, lost;
    for (const Table& outcome : {won, lost})
        Put(outcome, path, Table{{"c_times", Dot::Integer(path + ".c_times", player, 0) + 1}, {"progressbar", 0}});
    const Table figures{{"quantity", yield}, {"damage", 1}, {"bar", progress}};
    if (activity == kTreasury) {
        Put(won, "combat.rewards", List{Table{{"gold", figures}, {"rewardItems", List()}}});
        Add(won, player, "gold", yield);
        return StartBattle("TreasuryBattle", won, lost);
    }
    Put(won, "combat.rewards", List{Table{{"exp", figures}, {"damage", 1}, {"bar", progress}}});
    Add(won, player, "buddy-xp", yield);
    return StartBattle("ExpSpringBattle", won, lost);
});

}  // namespace

}  // namespace practice
