#pragma once

#include "core/Names.h"

#include <optional>
#include <string>

namespace game {

/// A piece's enchant level and bonus, and those of the next level.
struct Enchantment {
    int32_t level = 0;
    int32_t bonus = 0;
    int32_t nextLevel = 0;
    int32_t nextBonus = 0;

    /// Reads the enchantment of the piece at this path; empty if there is none.
    static std::optional<Enchantment> Read(const std::string& piece);
    /// The price in gold for raising a piece from the previous level to this one.
    static int32_t CalcEnchantCost(int32_t level);

    int32_t Cost() const { return CalcEnchantCost(nextLevel); }
    /// True if the player has enough gold and a high enough level for the next enchant level.
    bool CanRaise() const;
    /// Assumes that each level increases the bonus by the same amount.
    Enchantment RaisedTo(int32_t toLevel) const;
    void Write(const std::string& piece) const;
};

}  // namespace game
