/*
 * Turns store types into shop ids and decides whether the player may enter a store, from the
 * shop's row and the player's level or alliance.
 */
#include "gamedata/templates/economy/Stores.h"

#include "gamedata/AllianceHooks.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/economy/ShopTemplateManager.h"

#include <algorithm>
#include <array>

namespace game::Stores {

// The id is the position in the list plus one, so the order must match the shop table: "arena"
// stands at 2 and gives 3.
int32_t StoreIdDic(std::string_view type) {
    constexpr std::array<std::string_view, 6> kTypes{"common", "mystery", "arena", "ladder", "expedition", "alliance"};
    const auto found = std::ranges::find(kTypes, type);
    return found == kTypes.end() ? 0 : static_cast<int32_t>(found - kTypes.begin()) + 1;
}

bool IsStoreEnable(int32_t storeId) {
    const auto shop = ShopTemplateManager::Instance().GetShop(storeId);
    if (!shop) return true;
    // Membership alone decides here; the row's level_limit isn't looked at.
    if (shop->shop_type == "alliance") return GetAllianceHooks().isMember();
    return BalanceResourceUtil::GetUserLevel() >= shop->level_limit;
}

}  // namespace game::Stores
