#pragma once

#include "core/json/Dot.h"
#include "practice/Handler.h"

// Shared by the handlers of the arena, the ladder and the hero battle. Their own data is in the player's "practicePvp".

namespace practice::pvp {

struct Rival {
    const char* name;
    int level;
    /// The index of a practice hero.
    int hero;
};
inline constexpr Rival kRivals[] = {{"Oska", 32, 9},    {"Ilse", 30, 6},  {"Bren", 29, 8},
                                    {"Tamsin", 33, 10}, {"Joren", 31, 2}, {"Pell", 28, 11}};
inline constexpr int kFirstRivalId = 51;
inline constexpr int kFirstHeroStat = 10011;
inline constexpr int kFirstHeroInfo = 15011;

inline const Rival& GetRival(size_t number) {
    return kRivals[number % std::size(kRivals)];
}

inline int ReadNote(const Table& player, const std::string& path) {
    return QZ::Dot::Integer("practicePvp." + path, player, 0);
}

inline List Tell(const char* component, const char* message, const Table& payload) {
    return List{Value(Table{{"component", component}, {"message", message}, {"payload", payload}})};
}

inline Table Later(int seconds, const char* path) {
    return {{"seconds", seconds}, {"path", path}};
}

inline Table Gain(const Table& player, const std::string& currency, int amount) {
    return {{"v", QZ::Dot::Long("res." + currency + ".v", player, 0) + amount}};
}

inline Table Item(const char* type, const char* id, int quantity) {
    return {{"type", type}, {"data", id}, {"quantity", quantity}};
}

}  // namespace practice::pvp
