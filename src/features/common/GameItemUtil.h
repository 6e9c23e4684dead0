#pragma once

#include "core/Names.h"

#include <cstdint>
#include <string_view>

namespace game {

namespace GameItemUtil {

/// How many of an economy item are in the bag. Stacks add up; what is worn doesn't count.
int32_t GetInventoryItemNum(std::string_view ItemID);
int32_t GetInventoryItemNum(int32_t ItemID);

}  // namespace GameItemUtil

}  // namespace game
