#pragma once

#include "gamedata/ShowItemData.h"

#include <optional>
#include <vector>

namespace game {

/// Functions that read the rewards of a battle or a sweep.
namespace BattleRewards {

inline constexpr char kItemsPath[] = "combat.rewards[0].rewardItems";

/// Reads a table with "type", "data", "quantity" and "mul". The default for the last two is 1.
ShowItemData ReadEntry(const Value& entry, std::string_view defaultType = "");
/// Reads the list at a path of the player's data; empty if there is none.
std::optional<std::vector<ShowItemData>> ReadList(std::string_view dataID, std::string_view defaultType = "");
/// Formats a multiplier like "x1.5", in green; empty for 1.
std::string FormatMultiple(float multiple);

}  // namespace BattleRewards

}  // namespace game
