/*
 * Turns a store's data into the items that its page shows, dropping unusable entries without
 * shifting the indexes of the others.
 */
#include "features/shop/StoreItemData.h"

#include "core/json/Dot.h"
#include "features/common/GameItemUtil.h"

namespace game {

using namespace QZ;

std::vector<StoreItemData> StoreItemData::ParseList(const Value& store, const std::string& storeType) {
    constexpr int32_t kUnlimited = -1;
    std::vector<StoreItemData> goods;
    int32_t position = 0;
    for (const Value& entry : Dot::Array("itemList", store)) {
        // A missing "num" counts as 0 and so as sold out; of the values below 1, only -1 leaves
        // the item on sale.
        const int32_t stock = Dot::Integer("num", entry, 0);
        // The position advances here, before the check below can skip the entry, because buy_id
        // has to match the server's list.
        StoreItemData good{
            .id = Dot::String("redeems.data", entry, ""),
            .type = Dot::String("redeems.type", entry, ""),
            .num = Dot::Integer("redeems.quantity", entry, 0),
            .cost_id = Dot::String("spends.data", entry, ""),
            .cost = Dot::Integer("spends.quantity", entry, 0),
            .sell_out = stock <= 0 && stock != kUnlimited,
            .buy_id = position++,
            .store_type = storeType,
        };
        if (good.id.empty() || !entry.As<Table>()) continue;
        good.have = GameItemUtil::GetItemAlreadyHave(good.id, good.type);
        goods.push_back(std::move(good));
    }
    return goods;
}

}  // namespace game
