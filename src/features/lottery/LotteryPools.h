#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "engine/base/maths/Maths.h"
#include "gamedata/ShowItemData.h"

#include <set>
#include <string>
#include <vector>

/// The properties of a pool by its type ("gold", "hc", or an element such as "huo"), and the state of its free draws.
namespace game::LotteryPools {

std::string GetLotteryTitle(const std::string& type);
std::string GetLotteryIcon(const std::string& type);
Colour GetProfessionColor(const std::string& type);
/// The id of the pool in the table of possible items.
int32_t GetPreviewId(const std::string& type);

/// The server time from which the next single draw is free.
int64_t GetNextFreeTime(const std::string& type);
int32_t GetUsedFreeDraws(const std::string& type);
/// True if the gold or the diamond pool has a free draw. For the red point on the main screen.
bool IsHaveFree();

/// The character ids of the player's partners.
std::set<std::string> GetOwnedPartners();
/// The items in a draw's reply, in order. Partners that the player already had, or drew twice, are marked as converted.
std::vector<ShowItemData> ReadDraw(const Value& result, std::set<std::string> ownedBefore);

}  // namespace game::LotteryPools
