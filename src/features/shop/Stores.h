#pragma once

#include "engine/frame/Task.h"

#include <cstdint>
#include <string_view>

namespace game::Stores {

/// The id in the shop table of a store type such as "arena"; 0 for an unknown one.
int32_t StoreIdDic(std::string_view type);
/// Whether the player may enter. A store that the table doesn't have is open.
bool IsStoreEnable(int32_t storeId);

}  // namespace game::Stores
