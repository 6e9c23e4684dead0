#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "mining/market/JQMarketShelf.h"
#include "shell/events/GameEvent.h"

#include <string>
#include <vector>

namespace game {

ENUM(JQMarketSortType, Time = 0, PriceLowerFirst, PriceHigherFirst, LevelLowerFirst, LevelHigherFirst,
     PositionLowerFirst, PositionHigherFirst, AbilityLowerFirst, AbilityHigherFirst)

/// The player has selected another sort order for the market.
struct JQMarketSortEvent : GameEvent {
    JQMarketSortType type = JQMarketSortType::Time;
};

/// Equal offers are always sorted by age, the oldest first.
void SortOffers(std::vector<MarketOffer>& offers, JQMarketSortType rule);
std::string GetSortName(JQMarketSortType rule);

}  // namespace game
