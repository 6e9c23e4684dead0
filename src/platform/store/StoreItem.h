#pragma once

#include "platform/rewards/RedeemerItem.h"

#include <string>
#include <vector>

namespace QZ::IAP {

/// An offer of the store, bought with real money.
struct Item {
    Item(const Value& data, std::string trackingId);

    std::string id;
    std::string localizedTitle;
    /// The price, as the player reads it.
    std::string localizedCost;
    /// What the player gets, as a text.
    std::string localizedDesc;
    std::string icon;
    /// How much of the hard currency it gives.
    int32_t value = 0;
    /// It gives twice as much.
    bool twoMultiple = false;
    bool show = true;
    bool valid = false;
    /// Further rewards.
    std::vector<Lumox::RedeemerItem> redeemers;
    /// The tracking id of the catalogue.
    std::string trackingId;

    bool Contains(const Lumox::RedeemerItem& candidate) const;
};

}  // namespace QZ::IAP
