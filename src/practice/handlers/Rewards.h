#pragma once

#include "core/json/Dot.h"
#include "practice/Handler.h"

/// For handlers that reward the player with currencies.
namespace practice::Rewards {

inline int GetAmount(const Table& player, const std::string& currency) {
    return QZ::Dot::Integer("res." + currency + ".v", player, 0);
}

/// Sets a value of a result by its path, and makes the tables on the way.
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

/// An entry of "combat.rewards", which the result screens show.
inline Table MakeBattleFigures(int gold) {
    return {{"gold", Table{{"quantity", gold}}}, {"exp", Table{{"quantity", 0}}}, {"rewardItems", List()}};
}

/// The outcome of a won battle that pays gold.
inline Table MakeVictory(const Table& player, int gold) {
    const Table won{{"stars", 3}, {"combat", Table{{"rewards", List{MakeBattleFigures(gold)}}}}};
    Add(won, player, "gold", gold);
    return won;
}

/// A result that starts a short battle.
inline Table StartBattle(const char* combatType, const Table& won) {
    return {{"@battle", Table{{"name", "ShortWin"}, {"combatType", combatType}, {"won", won}}}};
}

}  // namespace practice::Rewards
