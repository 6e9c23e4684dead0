/*
 * Turns the tables of vigor and gold purchases into templates and looks them up by id. The reader
 * ties the incoming tables to InitFromDataCache, which fills one index per table through a parse
 * function for a single row. Until that has happened the getters find nothing, so callers must be
 * ready for null.
 */
#include "gamedata/templates/economy/BuyResourceTemplateManager.h"

#include "engine/base/Global.h"
#include "gamedata/schema/Resource.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

// This is an object at namespace scope, so it is constructed during static initialization, without
// any call from the manager.
static const TableReader reader(Reader::BuyResourceTemplateManager, &BuyResourceTemplateManager::InitFromDataCache);

static BuyVigorTemplate ParseVigor(const VQ::DataCache::VigorInfo& row) {
    return {.id = row.Id(), .price_hc = row.PriceHc(), .vigor = row.Vigor()};
}

static BuyGoldTemplate ParseGold(const VQ::DataCache::GoldInfo& row) {
    // Designated initializers must follow the order in which the struct declares its fields.
    // Reordering them in the header breaks the build here.
    return {.id = row.Id(),
            .price_hc = row.PriceHc(),
            .base_gold = row.BaseGold(),
            .level_inc_gold = row.LevelIncGold(),
            .rate_2 = row.Rate2(),
            .rate_3 = row.Rate3(),
            .rate_10 = row.Rate10()};
}

BuyResourceTemplateManager& BuyResourceTemplateManager::Instance() {
    static Global<BuyResourceTemplateManager> manager;
    return *manager;
}

void BuyResourceTemplateManager::InitFromDataCache(const VQ::DataCache::ConditionResource& tables) {
    // The member pointer names the key of the index, and the message is meant for an id that
    // occurs twice.
    vigors.Read(tables.Vigor(), ParseVigor, &BuyVigorTemplate::id, "InitVigorTbl: {0} exists");
    golds.Read(tables.Gold(), ParseGold, &BuyGoldTemplate::id, "InitGoldTbl: {0} exists");
}

std::shared_ptr<const BuyVigorTemplate> BuyResourceTemplateManager::GetBuyVigor(int32_t id) const {
    return vigors.Get(id, "GetBuyVigor: vigor info not found, id = {0}");
}

std::shared_ptr<const BuyGoldTemplate> BuyResourceTemplateManager::GetBuyGold(int32_t id) const {
    return golds.Get(id, "GetBuyGold: gold info not found, id = {0}");
}

}  // namespace game
