#pragma once

#include <cstdint>
#include <string_view>

namespace game::Stores {

/// The shop table's id of a store type such as "arena"; 0 if unknown.
int32_t StoreIdDic(std::string_view type);
/// True if the player can enter the store. Also true for a store that the table lacks.
bool IsStoreEnable(int32_t storeId);

}  // namespace game::Stores
