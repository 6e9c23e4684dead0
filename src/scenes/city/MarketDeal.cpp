/*
 * Computes the gold and tax of a market trade. MarketTerms::Read collects the rates, tax and quota
 * from the city's data and the market's template; ExchangeGold then works from these values alone,
 * so the terms have to be read again after a change.
 */
#include "scenes/city/MarketDeal.h"

#include "core/json/Dot.h"
#include "engine/base/Ref.h"
#include "gamedata/templates/world/BuildingTemplateManager.h"
#include "scenes/city/CityBuildingData.h"
#include "scenes/city/CityViewController.h"

#include <algorithm>
#include <cmath>

namespace game {

using namespace QZ;

ExchangeData ExchangeData::Read(const Value& config) {
    const auto read = [&](const std::string& path) {
        // The lower bound keeps the divisions in ExchangeGold from dividing by zero, and the upper
        // one keeps an int32_t amount times a rate within int64_t. Fractions are cut off: 2.7
        // becomes 2.
        return static_cast<int64_t>(std::clamp(Dot::Double(path, config, 1), 1.0, 1e6));
    };
    const auto readRate = [&](const std::string& name) { return Rate{read(name + "[0]"), read(name + "[1]")}; };
    return {readRate("foodToGold"), readRate("oreToGold"), readRate("goldToFood"), readRate("goldToOre")};
}

MarketTerms MarketTerms::Read() {
    CityViewController::LoadTables();
    const Value city = GetCityData();
    const auto market = BuildingTemplateManager::Instance().GetMarket(Dot::Integer("market.id", city, -1));
    return {
        .rates = ExchangeData::Read(Dot::Find("config", city)),
        .taxRate = market ? static_cast<float>(market->taxes) : 0,
        .tradeLimit = market ? market->trade_limit : 0,
        .currentTrade = Dot::Single("market.currentTrade", city, 0),
    };
}

// With a limit of 1000 and 300.5 used, this gives 699, while GetFreeQuota gives 700.
int64_t MarketTerms::GetShownQuota() const {
    const auto limit = static_cast<float>(tradeLimit);
    return currentTrade < limit ? static_cast<int64_t>(limit - std::max(currentTrade, 0.f)) : 0;
}

int64_t MarketTerms::GetFreeQuota() const {
    return currentTrade > static_cast<float>(tradeLimit)
               ? 0
               : tradeLimit - static_cast<int64_t>(std::max(currentTrade, 0.f));
}

MarketDeal MarketTerms::ExchangeGold(bool isSelling, int32_t foodNum, int32_t oreNum) const {
    const auto sell = [](int64_t amount, const ExchangeData::Rate& rate) { return amount / rate.left / rate.right; };
    const auto buy = [](int64_t amount, const ExchangeData::Rate& rate) { return amount * rate.left / rate.right; };
    MarketDeal deal;
    if (isSelling) deal.goldNum = sell(foodNum, rates.foodToGold) + sell(oreNum, rates.oreToGold);
    else deal.goldNum = buy(foodNum, rates.goldToFood) + buy(oreNum, rates.goldToOre);
    // The quota is set against the tax, not the gold. For 1010 gold at 5 percent, the tax is 50.5,
    // cut to 50; with 30 of the quota free, 20 remain due. A seller then gets 990, and a buyer
    // pays 1030.
    deal.taxNum = static_cast<int64_t>(std::floor(taxRate * static_cast<float>(deal.goldNum) / 100));
    deal.taxRealPayNum = std::max<int64_t>(deal.taxNum - GetFreeQuota(), 0);
    deal.goldRealNum = deal.goldNum + (isSelling ? -deal.taxRealPayNum : deal.taxRealPayNum);
    return deal;
}

}  // namespace game
