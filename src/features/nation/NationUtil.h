#pragma once

#include "core/Names.h"

#include <array>
#include <string>
#include <vector>

namespace game {

namespace NationUtil {

/// The keys of the nations, and of the ranks in descending order.
inline constexpr std::array<std::string_view, 3> NameArr = {"persian", "roman", "egypt"};
inline constexpr std::array<std::string_view, 6> RankArr = {"king", "marshal", "general", "knight", "warrior", "plebs"};
/// The owner of a territory that doesn't belong to a nation.
inline constexpr std::string_view kNeutral = "neutral";
inline constexpr std::array<const char*, 3> TeamNames = {"nation1", "nation2", "nation3"};

/// True if the player with this id is king. Also true for 0 if there is no king.
bool GetIsKing(int64_t uid);
bool IsKing();

std::string LocalizeRankName(std::string_view rank);
// The name and the sprites of a territory's owner; empty if unknown.
std::string LocalizeNationName(std::string_view nation);
std::string NationIcon(std::string_view nation);
std::string NationRoofFlag(std::string_view nation);
std::string NationRoofFlagSmall(std::string_view nation);
std::string NationGemFlag(std::string_view nation);

/// The neighbours of a territory; empty for an unknown index.
std::vector<int32_t> GetTerritotyMap(int32_t index);

}  // namespace NationUtil

}  // namespace game
