#pragma once

#include "gamedata/templates/tables/TemplateIndex.h"

namespace VQ::DataCache {
struct ConditionResource;
}

namespace game {

/// What a purchase of vigor costs and gives. The id is the number of the purchase on the same day, from 1 on.
struct BuyVigorTemplate {
    int32_t id = 0;
    int32_t price_hc = 0;
    int32_t vigor = 0;
};

/// The same for gold: base_gold, and level_inc_gold for each of the player's levels.
struct BuyGoldTemplate {
    int32_t id = 0;
    int32_t price_hc = 0;
    int32_t base_gold = 0;
    int32_t level_inc_gold = 0;
    /// The chances that the server gives twice, three times and ten times as much.
    int32_t rate_2 = 0;
    int32_t rate_3 = 0;
    int32_t rate_10 = 0;
};

class BuyResourceTemplateManager {
public:
    static BuyResourceTemplateManager& Instance();

    void InitFromDataCache(const VQ::DataCache::ConditionResource& tables);

    // These give null, with a warning, when there is none.
    std::shared_ptr<const BuyVigorTemplate> GetBuyVigor(int32_t id) const;
    std::shared_ptr<const BuyGoldTemplate> GetBuyGold(int32_t id) const;

private:
    TemplateIndex<int32_t, BuyVigorTemplate> vigors;
    TemplateIndex<int32_t, BuyGoldTemplate> golds;
};

}  // namespace game
