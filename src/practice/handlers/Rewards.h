#pragma once

#include "core/json/Dot.h"
#include "practice/Handler.h"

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

inline void Add(const Table& result, const Table& player, const std::string& currency, int amount) {
    Put(result, "res." + currency + ".v", GetAmount(player, currency) + amount);
}

inline Table MakeEntry(const std::string& currency, int amount) {
    return {{"type", "res"}, {"data", currency}, {"quantity", amount}};
}

/// Creates an entry for "combat.rewards", which the result screens show.
inline Table MakeBattleFigures(int gold, int experience = 0, const List& items = {}) {
    return {{"gold", Table{{"quantity", gold}}}, {"exp", Table{{"quantity", experience}}}, {"rewardItems", items}};
}

/// Adds an amount to a number in the player's data.
inline void AddAt(const Table& result, const Table& player, const std::string& path, int amount) {
    if (amount != 0) Put(result, path, QZ::Dot::Integer(path, player, 0) + amount);
}

/// Adds items to the player's stack. Does nothing if there is none, so accountData.d needs a stack for each reward.
inline void AddItem(const Table& result, const Table& player, const std::string& item, int count) {
    for (const auto& [id, stack] : QZ::Dot::Object("inventory", player)) {
        if (QZ::Dot::String("economy_id", stack, "") != item) continue;
        return AddAt(result, player, "inventory." + id + ".num", count);
    }
}

inline void AddShards(const Table& result, const Table& player, const std::string& character, int count) {
    for (const auto& [id, hero] : QZ::Dot::Object("heroStats", player)) {
        if (QZ::Dot::String("character_id", hero, "") != character) continue;
        return AddAt(result, player, "heroStats." + id + ".shard", count);
    }
}

/// Gives the reward from a table row: a currency ("res"), a partner's shards ("heroshard"), or an item.
inline void GiveReward(const Table& result, const Table& player, const std::string& type, const std::string& id,
                       int count) {
    if (count <= 0) return;
    if (type == "res") Add(result, player, id, count);
    else if (type == "heroshard") AddShards(result, player, id, count);
    else AddItem(result, player, id, count);
}

/// The total experience that a partner needs for this level, from tables/Character.json.
inline int GetPartnerExperience(int level) {
    return 50 * level * (level - 1);
}

/// Gives experience to each partner of the current team. Their levels can't exceed the player's.
inline void TrainTeam(const Table& result, const Table& player, int experience) {
    const std::string team = QZ::Dot::String("userTeam.current_team", player, "team1");
    for (const Value& member : QZ::Dot::Array("userTeam." + team + ".team_info", player)) {
        const std::string path = "heroStats." + QZ::Dot::String("hero_id", member, "") + ".stat";
        const int sum = QZ::Dot::Integer(path + ".xp", player, 0) + experience;
        int level = QZ::Dot::Integer(path + ".level", player, 1);
        while (level < QZ::Dot::Integer("level", player, 1) && sum >= GetPartnerExperience(level + 1)) ++level;
        Put(result, path, Table{{"level", level}, {"xp", std::min(sum, GetPartnerExperience(level + 1) - 1)}});
    }
}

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

/// The result of a won battle with gold for the player, and experience for the team.
inline Table MakeVictory(const Table& player, int gold, int experience = 0) {
    const Table won{{"stars", 3}, {"combat", Table{{"rewards", List{MakeBattleFigures(gold, experience)}}}}};
    Add(won, player, "gold", gold);
    if (experience > 0) TrainTeam(won, player, experience);
    return won;
}

/// Starts a short battle with these results.
inline Table StartBattle(const char* combatType, const Table& won, const Table& lost = {}) {
    return {{"@battle", Table{{"name", "ShortWin"}, {"combatType", combatType}, {"won", won}, {"lost", lost}}}};
}

}  // namespace practice::Rewards
