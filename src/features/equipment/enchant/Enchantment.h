#pragma once

#include "core/Names.h"

#include <optional>
#include <string>

namespace game {

/// The enchant level of a piece and the bonus that it gives, now and one level on.
struct Enchantment {
    int32_t level = 0;
    int32_t bonus = 0;
    int32_t nextLevel = 0;
    int32_t nextBonus = 0;

    /// Of the piece at a path; nothing if it has no enchant data.
    static std::optional<Enchantment> Read(const std::string& piece);
    /// The gold to reach a level from the one below.
    static int32_t CalcEnchantCost(int32_t level);

    int32_t Cost() const { return CalcEnchantCost(nextLevel); }
    /// The player has the gold and the level for the next step.
    bool CanRaise() const;
    /// Each level adds as much as the next one does.
    Enchantment RaisedTo(int32_t toLevel) const;
    void Write(const std::string& piece) const;
};

}  // namespace game
