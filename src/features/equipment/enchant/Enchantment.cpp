/*
 * Translates between a piece's "enchantments" data and the Enchantment struct, and calculates
 * prices and further levels. In the data, "currentLevel" and "nextLevel" each have a "modifiers"
 * array with the bonus at index 0 and the level at index 1. Read() and Write() must agree on that.
 */
#include "features/equipment/enchant/Enchantment.h"

#include "core/json/Dot.h"
#include "engine/base/maths/Clamp.h"
#include "features/equipment/Blacksmith.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/widgets/DataLookup.h"

#include <algorithm>

namespace game {

using namespace QZ;

std::optional<Enchantment> Enchantment::Read(const std::string& piece) {
    const Value data = piece.empty() ? Value() : DataLookup::GetLookupData<Value>(piece + ".enchantments");
    if (!data.As<Table>()) return std::nullopt;
    const auto read = [&](const char* step, size_t index) {
        return Dot::Integer("value", Dot::Array("modifiers", Dot::Find(step, data))[index], 0);
    };
    return Enchantment{read("currentLevel", 1), read("currentLevel", 0), read("nextLevel", 1), read("nextLevel", 0)};
}

// The ranges join without a jump: levels 30 and 31 both cost 12020, and levels 45 and 46 both cost
// 127520. From level 60 the price stays at 453440.
int32_t Enchantment::CalcEnchantCost(int32_t level) {
    if (level < 1) return 0;
    if (level <= 30) return 380 * level + 620;
    if (level <= 45) return 8250 * level - 243730;
    return 23280 * std::min(level, 60) - 943360;
}

// A piece may reach the player's level, but not exceed it.
bool Enchantment::CanRaise() const {
    return Cost() <= BalanceResourceUtil::GetUserGold() && level < BalanceResourceUtil::GetUserLevel();
}

// Example: level 5 with bonus 50 and next bonus 60, raised to 8, gives bonus 50 + 10 * 3 = 80,
// then level 9 with 90. Doubles avoid an integer overflow before clamping.
Enchantment Enchantment::RaisedTo(int32_t toLevel) const {
    const double step = double(nextBonus) - bonus;
    const double raised = bonus + step * (double(toLevel) - level);
    return {toLevel, ClampToInt32(raised), ClampToInt32(int64_t{toLevel} + 1), ClampToInt32(raised + step)};
}

void Enchantment::Write(const std::string& piece) const {
    const std::string path = piece + ".enchantments";
    // Edit a copy, to keep the other members that the server has sent.
    const Value data = DataLookupsCache::CloneData(DataLookup::GetLookupData<Value>(path));
    const auto write = [&](const char* step, size_t index, int32_t value) {
        Dot::Object("", Dot::Array("modifiers", Dot::Find(step, data))[index]).Set("value", value);
    };
    write("currentLevel", 0, bonus);
    write("currentLevel", 1, level);
    write("nextLevel", 0, nextBonus);
    write("nextLevel", 1, nextLevel);
    // The stored price must follow the new next level.
    Dot::Object("nextLevel", data).Set("cost", Cost());
    Blacksmith::Store(path, data);
}

}  // namespace game
