#pragma once

#include "core/json/Dot.h"
#include "practice/Handler.h"

namespace practice::alliance {

// Shared by the alliance's handlers. The hall merges each reply, but the legion screens take it as a full update. So
// lists are always sent completely, with null for removed rows.

inline int GetNow(const Table& player) {
    return QZ::Dot::Integer("now", player, 0);
}

/// Returns a copy of the table at the path with these changes.
inline Table With(const Table& player, const std::string& path, const Table& changes) {
    Table copy;
    for (const auto& [name, value] : QZ::Dot::Object(path, player)) {
        if (value) copy.Set(name, value);
    }
    for (const auto& [name, value] : changes) copy.Set(name, value);
    return copy;
}

inline bool CanPay(const Table& player, const std::string& currency, int price) {
    return price >= 0 && QZ::Dot::Integer("res." + currency + ".v", player, 0) >= price;
}

/// Returns the player's "res" after these gains and losses.
inline Table Gain(const Table& player, std::initializer_list<std::pair<std::string, int>> amounts) {
    Table res;
    for (const auto& [currency, amount] : amounts)
        res.Set(currency, Table{{"v", QZ::Dot::Long("res." + currency + ".v", player, 0) + amount}});
    return res;
}

/// Returns a push message with changes outside the alliance's own data.
inline List Announce(const Table& changes) {
    return List{Value(Table{{"component", "AlliancesManager"}, {"message", "sync"}, {"payload", changes}})};
}

}  // namespace practice::alliance
