#pragma once

#include "core/json/Dot.h"
#include "engine/base/text/Text.h"
#include "practice/handlers/Bag.h"

#include <algorithm>

/// For handlers that reward the player.
namespace practice::Rewards {

inline int GetAmount(const Table& player, const std::string& currency) {
    return QZ::Dot::Integer("res." + currency + ".v", player, 0);
}

/// Sets a value in a result by path, and creates missing tables.
inline void Put(Table result, std::string_view path, const Value& value) {
    const size_t dot = path.find('.');
    if (dot == path.npos) return result.Set(path, value);
    Value& next = result.At(std::string(path.substr(0, dot)));
    if (!next.As<Table>()) next = Table();
    Put(*next.As<Table>(), path.substr(dot + 1), value);
}

/// Returns the player's balance after the changes in the result.
inline double GetBalance(const Table& result, const Table& player, const std::string& currency) {
    const std::string path = "res." + currency + ".v";
    return QZ::Dot::Double(path, result, QZ::Dot::Double(path, player, 0));
}

inline void Add(const Table& result, const Table& player, const std::string& currency, double amount) {
    Put(result, "res." + currency + ".v", GetBalance(result, player, currency) + amount);
}

/// Takes the price. Returns false if the player can't afford it.
inline bool Spend(const Table& result, const Table& player, const std::string& currency, double price) {
    if (price < 0 || GetBalance(result, player, currency) < price) return false;
    Add(result, player, currency, -price);
    return true;
}

/// Adds a push message that is sent with the reply.
inline void Tell(const Table& result, const char* component, const char* message, const Table& payload) {
    if (!result["@async"]) Put(result, "@async", List());
    List(*result["@async"].As<List>()).Add(Table{{"component", component}, {"message", message}, {"payload", payload}});
}

inline Table MakeEntry(const std::string& currency, int amount) {
    return {{"type", "res"}, {"data", currency}, {"quantity", amount}};
}

/// Creates an item for a list of rewards.
inline Table MakeItem(const std::string& item, int count = 1) {
    return {{"type", "gaminventory"}, {"data", item}, {"quantity", count}};
}

/// Creates some of each item from a text in the tables, such as "1001,1002".
inline List MakeItems(const std::string& ids, int count = 1) {
    List items;
    for (const std::string& id : Split(ids, ',')) {
        if (!id.empty()) items.Add(MakeItem(id, count));
    }
    return items;
}

/// Creates an entry for "combat.rewards", which the result screens show.
inline Table MakeBattleFigures(int gold, int experience = 0, const List& items = {}) {
    return {{"gold", Table{{"quantity", gold}}}, {"exp", Table{{"quantity", experience}}}, {"rewardItems", items}};
}

/// Adds an amount to a number in the player's data.
inline void AddAt(const Table& result, const Table& player, const std::string& path, int64_t amount) {
    if (amount == 0) return;
    Put(result, path, QZ::Dot::Long(path, result, QZ::Dot::Long(path, player, 0)) + amount);
}

/// Returns the item that a partner's shards are. It has the id of the partner's stat template, such as 10012, but some
/// tables name the info template, 15012.
inline std::string GetShardItem(const std::string& partner) {
    return partner.starts_with("15") ? "10" + partner.substr(2) : partner;
}

/// Gives a reward by its type and id: a currency ("res"), a partner's shards ("heroshard"), or an item. Several rewards
/// of one kind in a result add up.
inline void GiveReward(const Table& result, const Table& player, const std::string& type, const std::string& id,
                       int64_t count) {
    if (count <= 0) return;
    if (type == "res") Add(result, player, id, double(count));
    else AddItem(result, player, type == "heroshard" ? GetShardItem(id) : id, count);
}

/// Gives a list of rewards in the format of MakeEntry.
inline void GiveRewards(const Table& result, const Table& player, const List& rewards) {
    for (const Value& reward : rewards)
        GiveReward(result, player, QZ::Dot::String("type", reward, ""), QZ::Dot::String("data", reward, ""),
                   QZ::Dot::Integer("quantity", reward, 0));
}

/// Gives the rewards of a stage in the table time_limit_activity_stage. Returns false if there is no such stage.
bool GiveStageReward(const Table& result, const Table& player, int stage);

/// Returns some of each item that the details of a campaign promise.
List GetDrops(const std::string& campaign, int count = 1);

/// Gives the activity points of a special activity, once a day.
void GiveActivityPoints(const Table& result, const Table& player, int activity);

/// The total experience that a partner needs for this level, from tables/Character.json.
inline int GetPartnerExperience(int level) {
    return 50 * level * (level - 1);
}

/// The highest level that the partner can reach with its present grade. It can't exceed the player's.
int GetPartnerLevelLimit(const Table& player, const Value& partner);

/// Gives experience to each partner of the current team.
void TrainTeam(const Table& result, const Table& player, int experience);

// The target types of tasks that are finished when the player has reached a number.
constexpr int kLevelTarget = 3;
constexpr int kPartnerTarget = 203;

/// Finishes the running tasks of this type whose number is reached.
void FinishTasks(const Table& result, const Table& player, int targetType, int reached);

/// The difference between the ids of a partner in the tables hero_infos (15012) and hero_stats (10012).
constexpr int kStatIdBelowInfoId = 5000;

/// Gives the player a new partner, by its id in hero_infos.
void AddPartner(const Table& result, const Table& player, int infoId);

/// Gives experience to the player, who may gain levels.
inline void TrainPlayer(const Table& result, const Table& player, int experience) {
    // The total experience for this level, from tables/Character.json.
    const auto getExperienceOf = [](int level) { return 100 * level * (level - 1); };
    const int oldLevel = QZ::Dot::Integer("level", player, 1);
    int level = oldLevel;
    while (GetAmount(player, "xp") + experience >= getExperienceOf(level + 1)) ++level;
    Add(result, player, "xp", experience);
    if (level == oldLevel) return;
    Put(result, "level", level);
    Put(result, "user.level", level);
    FinishTasks(result, player, kLevelTarget, level);
}

/// The content of the message that lets the client celebrate a new level.
inline Table MakeLevelUp(const Value& level) {
    return {
        {"newLevel", level}, {"category", "xp"}, {"levelrewards", Table{{"xp", Table{{"last_awarded_level", level}}}}}};
}

/// Lets the client celebrate the level that the player has reached in this result. At the end of a battle, the server
/// does this itself.
inline void CelebrateLevel(const Table& result) {
    if (const Value level = result["level"]) Tell(result, "LevelRewardsManager", "level-up", MakeLevelUp(level));
}

/// Increases the progress of a task, and finishes the task when the target is reached.
inline void CountTowards(const Table& result, const Table& player, const std::string& taskId, int times = 1) {
    const std::string path = "tasks." + taskId;
    if (QZ::Dot::String(path + ".state", player, "") != "running") return;
    const int target = QZ::Dot::Integer(path + ".event_count.target_num", player, 1);
    const int count = QZ::Dot::Integer(path + ".event_count.current_num", player, 0) + times;
    Put(result, path + ".event_count.current_num", std::min(count, target));
    if (count >= target) Put(result, path + ".state", "finished");
}

/// Gives the items in "combat.rewards", which the result screen of a battle shows.
inline void GiveBattleItems(const Table& result, const Table& player) {
    for (const Value& item : QZ::Dot::Array("combat.rewards[0].rewardItems", result))
        AddItem(result, player, QZ::Dot::String("data", item, ""), QZ::Dot::Integer("quantity", item, 1));
}

/// The same, with gold and experience.
inline void GiveBattleRewards(const Table& result, const Table& player) {
    const Value rewards = QZ::Dot::Find("combat.rewards[0]", result);
    Add(result, player, "gold", QZ::Dot::Integer("gold.quantity", rewards, 0));
    TrainTeam(result, player, QZ::Dot::Integer("exp.quantity", rewards, 0));
    GiveBattleItems(result, player);
}

/// The result of a won battle with gold and items for the player, and experience for the team.
inline Table MakeVictory(const Table& player, int gold, int experience = 0, const List& items = {}) {
    const Table won{{"stars", 3}, {"combat", Table{{"rewards", List{MakeBattleFigures(gold, experience, items)}}}}};
    GiveBattleRewards(won, player);
    return won;
}

/// Starts a short battle with these results.
inline Table StartBattle(const char* combatType, const Table& won, const Table& lost = {}) {
    return {{"@battle", Table{{"name", "ShortWin"}, {"combatType", combatType}, {"won", won}, {"lost", lost}}}};
}

}  // namespace practice::Rewards
