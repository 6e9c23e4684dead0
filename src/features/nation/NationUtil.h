#pragma once

#include "core/Names.h"

#include <array>
#include <string>
#include <vector>

namespace game {

namespace NationUtil {

/// The keys of the nations, and of the ranks from the highest down.
inline constexpr std::array<std::string_view, 3> NameArr = {"persian", "roman", "egypt"};
inline constexpr std::array<std::string_view, 6> RankArr = {"king", "marshal", "general", "knight", "warrior", "plebs"};
/// The owner of a territory that no nation holds.
inline constexpr std::string_view kNeutral = "neutral";
inline constexpr std::array<const char*, 3> TeamNames = {"nation1", "nation2", "nation3"};

/// Without a king, true for 0.
bool GetIsKing(int64_t uid);
bool IsKing();

std::string LocalizeRankName(std::string_view rank);
// The name and the sprites of an owner; empty for an unknown one.
std::string LocalizeNationName(std::string_view nation);
std::string NationIcon(std::string_view nation);
std::string NationRoofFlag(std::string_view nation);
std::string NationRoofFlagSmall(std::string_view nation);
std::string NationGemFlag(std::string_view nation);

/// The neighbours of a territory; none for an unknown index.
std::vector<int32_t> GetTerritotyMap(int32_t index);

}  // namespace NationUtil

}  // namespace game
