#pragma once

#include "gamedata/templates/tables/TemplateIndex.h"

#include <cstdint>
#include <string>

namespace VQ::DataCache {
struct ConditionShop;
}

namespace game {

struct ShopTemplate {
    int32_t id = 0;
    /// "alliance" opens for members of an alliance, all others from a level on.
    std::string shop_type;
    /// What the goods are paid with: "gold,hc".
    std::string shop_balance_type;
    std::string name;
    int32_t level_limit = 0;
    /// The hours of the day at which there are new goods; -1 for none.
    int32_t refresh_time_1 = 0;
    int32_t refresh_time_2 = 0;
    int32_t refresh_time_3 = 0;
    int32_t refresh_time_4 = 0;
    std::string refresh_balance_type;
    /// No column fills it.
    std::string cost;
};

/// The shops. What they sell is among the player's data.
class ShopTemplateManager {
public:
    static ShopTemplateManager& Instance();

    void InitFromDataCache(const VQ::DataCache::ConditionShop& tables);

    /// Null, with a warning, when there is none.
    std::shared_ptr<const ShopTemplate> GetShop(int32_t id) const;

private:
    TemplateIndex<int32_t, ShopTemplate> shops;
};

}  // namespace game
