/*
 * Sorts market offers and supplies the display name of each order, both from one table. The enum
 * value is the index into it, so a new order needs its row at the same position in both.
 */
#include "mining/market/JQMarketSort.h"

#include "content/texts/Localizer.h"

#include <algorithm>
#include <array>

namespace game {

namespace {

struct Rule {
    const char* nameId;
    int32_t JQMarketCellData::* key;
    // 64 bits wide, so that multiplying a key by -1 can't overflow.
    int64_t direction;
};

/// In the order of JQMarketSortType.
constexpr std::array<Rule, 9> kRules{{
    {"ID_Market_Default", &JQMarketCellData::time, 1},
    {"ID_Market_PriceL2H", &JQMarketCellData::price, 1},
    {"ID_Market_PriceH2L", &JQMarketCellData::price, -1},
    {"ID_Market_LevelL2H", &JQMarketCellData::level, 1},
    {"ID_Market_LevelH2L", &JQMarketCellData::level, -1},
    {"ID_Market_TitleL2H", &JQMarketCellData::grade, 1},
    {"ID_Market_TitleH2L", &JQMarketCellData::grade, -1},
    {"ID_Market_CalL2H", &JQMarketCellData::ability, 1},
    {"ID_Market_CalH2L", &JQMarketCellData::ability, -1},
}};

}  // namespace

void SortOffers(std::vector<MarketOffer>& offers, JQMarketSortType type) {
    const Rule& rule = kRules.at(static_cast<size_t>(type));
    std::ranges::stable_sort(offers, {}, [&](const MarketOffer& offer) {
        // The direction applies to the first part alone: for the highest price first, 50, 80, 80
        // become -80, -80, -50, and the older of the two at 80 still leads.
        return std::pair((*offer).*rule.key * rule.direction, offer->time);
    });
}

std::string GetSortName(JQMarketSortType rule) {
    return QZ::Localizer::GetString(kRules.at(static_cast<size_t>(rule)).nameId);
}

}  // namespace game
