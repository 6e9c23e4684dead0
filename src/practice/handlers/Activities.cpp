/*
 * Answers requests about daily, timed and special activities by reading the player's table and
 * returning a table of changes or a refusal. The reward claims run through Claim, which pays a
 * stage and marks it in the same result; ClaimOnce builds the mark's path for the prize groups,
 * while timed events check their end and price first. Special instances prepare the outcomes of
 * victory and defeat before the battle starts, so nothing is calculated afterwards.
 */
#include "engine/base/text/Format.h"
#include "gamedata/schema/Event.h"
#include "practice/Tables.h"
#include "practice/handlers/Rewards.h"

namespace practice {

namespace {

using namespace QZ;
using namespace Rewards;

/// Gives the player the reward of a stage, unless it was already claimed, and marks it as claimed at claimPath.
Table Claim(const Table& player, int stage, const std::string& claimPath, const Value& claimed = true) {
    // Some claims are flags, others are counted.
    const bool isClaimed = Dot::Bool(claimPath, player, false) || Dot::Integer(claimPath, player, 0) > 0;
    // The table is const, yet the helpers below fill it through the reference.
    const Table result;
    // The order matters: the mark is tested first, so a claimed stage never reaches
    // GiveStageReward.
    if (isClaimed || !GiveStageReward(result, player, stage)) return Handler::Refuse("This reward can't be claimed");
    Put(result, claimPath, claimed);
    return result;
}

// Turns the stage into a number for the reward lookup and into text for the path: stage 3 of
// "level_reward" is marked true at user_prize_data.level_reward.3.
Table ClaimOnce(const Table& player, const Value& stage, const char* claims) {
    return Claim(player, Dot::Integer("", stage, 0), Format("user_prize_data.{0}.{1}", claims, stage));
}

const Handler getDaily("/activities/getDailyInfo", [](const Table&, const Table& player) -> Table {
    return {{"user_prize_data", Table{{"liveness", Dot::Object("user_prize_data.liveness", player)}}}};
});

const Handler getLimited("/activities/getTimeLimitInfo",
                         [](const Table&, const Table& player) -> Table { return {{"tl_acs", player["tl_acs"]}}; });

/// The points that a stage of an event requires.
int GetPoints(int stage) {
    const EntityTables<VQ::DataCache::Event> events("Event");
    for (const auto* row : *events->TimeLimitActivityStage()) {
        // The row's Id is the stage, and its Stage field holds the points.
        if (row->Id() == stage) return row->Stage();
    }
    return 0;
}

const Handler claimStage("/activities/drawStageReward", [](const Table& request, const Table& player) {
    constexpr int kBountyFair = 4001;
    const std::string event = Format("tl_acs.{0}.", request["activityId"]);
    // An event without an end time reads as 0 and therefore counts as over.
    if (Dot::Long(event + "e", player, 0) <= Dot::Long("now", player, 0)) return Handler::Refuse("This event is over");
    const int stage = Dot::Integer("stageId", request, 0);
    // Only this event takes the points for its rewards.
    const int price = Dot::Integer("activityId", request, 0) == kBountyFair ? GetPoints(stage) : 0;
    if (Dot::Integer(event + "current", player, 0) < price) return Handler::Refuse("This reward can't be claimed");
    // The mark is the number 1 here, which Claim recognises by its integer test. Stage 7 of event
    // 4001 is marked at tl_acs.4001.stages.7.
    const Table result = Claim(player, stage, Format("{0}stages.{1}", event, stage), 1);
    // The points are taken after the claim has succeeded, since a refusal must not carry a
    // deduction.
    if (!result.Contains("@error")) AddAt(result, player, event + "current", -price);
    return result;
});

const Handler claimChest("/sign_in/drawLivenessReward", [](const Table& request, const Table& player) {
    return ClaimOnce(player, request["stageId"], "liveness_reward");
});

const Handler claimLevel("/sign_in/drawLevelReward", [](const Table& request, const Table& player) {
    return ClaimOnce(player, request["stageId"], "level_reward");
});

const Handler claimRating("/sign_in/drawFightReward", [](const Table& request, const Table& player) {
    return ClaimOnce(player, request["stageId"], "battle_rating");
});

const Handler claimRebate("/sign_in/drawGrowPlanReward", [](const Table& request, const Table& player) {
    return ClaimOnce(player, request["achievementId"], "grow_plan_reward");
});

const Handler buyPlan("/sign_in/buyGrowPlan", [](const Table& request, const Table& player) {
    const int plan = Dot::Integer("planId", request, 0);
    const int cost = Dot::Integer(Format("grow_plan.configs.items.{0}.cost", plan), player, 0);
    const Table result;
    // Spend writes the payment into the result, which is dropped if the player can't pay.
    if (!Spend(result, player, "hc", cost)) return Handler::Refuse("Not enough diamonds");
    Put(result, "user_prize_data.daily_login.grow_plan_id", plan);
    return result;
});

const Handler getInstances("/specialactivity/getSpecialActivityInfo", [](const Table&, const Table& player) -> Table {
    return {{"special_activity", player["special_activity"]}};
});

const Handler fightInstance("/specialactivity/startChallenge", [](const Table& request, const Table& player) {
    constexpr int kTreasury = 9001, kYieldPerDifficulty = 5000, kFullProgress = 3;
    // The id packs two numbers: 900103 is activity 9001 at difficulty 3.
    const int level = Dot::Integer("id", request, 0), activity = level / 100, difficulty = level % 100;
    const std::string path = Format("special_activity.{0}", activity);
    const int progress = std::min(Dot::Integer(path + ".progressbar", player, 0), kFullProgress);
    // Difficulty 3 with a progress of 2 yields 5000 * 3 * 2 = 30000.
    const int yield = kYieldPerDifficulty * difficulty * progress;

    const Table won, lost;
    // The list holds copies of both tables, so the loop relies on a copy sharing its contents with
    // the original.
    for (const Table& outcome : {won, lost}) {
        // A defeat also counts as an attempt and empties the bar. The yield was calculated above
        // from the old progress.
        Put(outcome, path, Table{{"c_times", Dot::Integer(path + ".c_times", player, 0) + 1}, {"progressbar", 0}});
        GiveActivityPoints(outcome, player, activity);
    }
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
