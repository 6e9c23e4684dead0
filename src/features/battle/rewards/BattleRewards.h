#pragma once

#include "gamedata/ShowItemData.h"

#include <optional>
#include <vector>

namespace game {

/// Reads what a battle or a sweep has brought.
namespace BattleRewards {

inline constexpr char kItemsPath[] = "combat.rewards[0].rewardItems";

/// From {"type", "data", "quantity", "mul"}; both numbers are 1 where they are missing.
ShowItemData ReadEntry(const Value& entry, std::string_view defaultType = "");
/// The list at a path of the player's data; nothing when there is none.
std::optional<std::vector<ShowItemData>> ReadList(std::string_view dataID, std::string_view defaultType = "");
/// A green "x1.5"; empty for 1.
std::string FormatMultiple(float multiple);

}  // namespace BattleRewards

}  // namespace game
