/*
 * Reads the shops' table into an index by id and hands out shops from it. InitFromDataCache has to
 * run before GetShop can find one.
 */
#include "gamedata/templates/economy/ShopTemplateManager.h"

#include "engine/base/Global.h"
#include "gamedata/schema/Shop.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

static const TableReader reader(Reader::ShopTemplateManager, &ShopTemplateManager::InitFromDataCache);

static ShopTemplate ParseShop(const VQ::DataCache::ShopInfo& row) {
    // The initializers must keep the order in which ShopTemplate declares its fields, or this
    // won't compile. The cost isn't set and stays empty, and a refresh hour of -1 is passed on as
    // it is.
    return {
        .id = row.Id(),
        .shop_type = GetString(row.ShopType()),
        .shop_balance_type = GetString(row.ShopBalanceType()),
        .name = GetString(row.Name()),
        .level_limit = row.LevelLimit(),
        .refresh_time_1 = row.RefreshTime1(),
        .refresh_time_2 = row.RefreshTime2(),
        .refresh_time_3 = row.RefreshTime3(),
        .refresh_time_4 = row.RefreshTime4(),
        .refresh_balance_type = GetString(row.RefreshBalanceType()),
    };
}

ShopTemplateManager& ShopTemplateManager::Instance() {
    static Global<ShopTemplateManager> manager;
    return *manager;
}

void ShopTemplateManager::InitFromDataCache(const VQ::DataCache::ConditionShop& tables) {
    // The member pointer tells the index which field is the key; the message is for an id that is
    // already there.
    shops.Read(tables.Shop(), ParseShop, &ShopTemplate::id, "InitShopTbl: {0} exists");
}

std::shared_ptr<const ShopTemplate> ShopTemplateManager::GetShop(int32_t id) const {
    return shops.Get(id, "GetShop: shop not found, id = {0}");
}

}  // namespace game
