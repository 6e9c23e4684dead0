#include "features/common/GameItemUtil.h"

#include "core/json/Dot.h"
#include "gamedata/PlayerData.h"

#include <algorithm>

namespace game {

using namespace QZ;

int32_t GameItemUtil::GetInventoryItemNum(std::string_view ItemID) {
    int64_t count = 0;
    for (const auto& [inventoryId, entry] : Dot::Object("inventory", GetPlayerData())) {
        if (Dot::String("economy_id", entry, "") != ItemID) continue;
        if (Dot::String("location", entry, "") == "bag_items") count += Dot::Integer("num", entry, 0);
    }
    return int32_t(std::clamp<int64_t>(count, 0, INT32_MAX));
}

int32_t GameItemUtil::GetInventoryItemNum(int32_t ItemID) {
    return GetInventoryItemNum(ToText(ItemID));
}

}  // namespace game
