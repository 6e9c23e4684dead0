#pragma once

#include "core/Names.h"

#include <cstdint>

namespace game {

/// The market's exchange rates. Both numbers of each pair are at least 1.
struct ExchangeData {
    struct Rate {
        int64_t left = 1;
        int64_t right = 1;
    };
    Rate foodToGold, oreToGold, goldToFood, goldToOre;

    /// From the table "config" of the city's data.
    static ExchangeData Read(const Value& config);
};

/// The gold, tax and quota of one trade.
struct MarketDeal {
    /// Before tax.
    int64_t goldNum = 0;
    /// The gold that the player gets or pays, after tax.
    int64_t goldRealNum = 0;
    int64_t taxNum = 0;
    /// The part of the tax that the quota doesn't cover.
    int64_t taxRealPayNum = 0;
};

/// The terms on which the player's market trades.
struct MarketTerms {
    ExchangeData rates;
    /// In percent.
    float taxRate = 0;
    /// The quota: up to this amount, tax is waived.
    int32_t tradeLimit = 0;
    /// The used part of the quota.
    float currentTrade = 0;

    static MarketTerms Read();
    /// The free quota as it is shown.
    int64_t GetShownQuota() const;
    MarketDeal ExchangeGold(bool isSelling, int32_t foodNum, int32_t oreNum) const;

private:
    /// The free quota that waives tax, for which the used part is rounded down.
    int64_t GetFreeQuota() const;
};

}  // namespace game
