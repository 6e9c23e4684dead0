#pragma once

#include "dungeon/items/LootListModel.h"
#include "platform/store/GachaSet.h"

namespace game {

/// A machine that sells random relics: its texts, its price, and the possible relics.
class RelicMachineModel {
public:
    /// The texts are found by the name of the group.
    RelicMachineModel(const std::string& groupName, const QZ::Lumox::GachaSet& gachaSet);

    std::string displayName;
    std::string shortDescription;
    std::string description;
    /// One of the two is the price; the other is 0.
    int32_t hardCurrencyCost = 0;
    int32_t socialCurrencyCost = 0;
    std::vector<Ref<LootListModel>> lootLists;

    const std::string& GroupName() const { return groupName; }
    const QZ::Lumox::GachaSet& GachaSet() const { return gachaSet; }
    /// The box from which the relics are chosen; null for a set without boxes.
    const QZ::Lumox::GachaBox* GachaBox() const { return gachaSet.Boxes.empty() ? nullptr : &gachaSet.Boxes.front(); }

    /// The server's name of the currency.
    std::string_view LumoxPaymentString() const { return hardCurrencyCost > 0 ? "hc" : "sc"; }
    int32_t Cost() const { return hardCurrencyCost > 0 ? hardCurrencyCost : socialCurrencyCost; }
    int32_t BalanceInMachineCurrency() const;
    /// The number of relics that the player can afford; 0 for a machine without a price.
    int32_t NumAvailableTries() const { return Cost() > 0 ? BalanceInMachineCurrency() / Cost() : 0; }

private:
    std::string groupName;
    QZ::Lumox::GachaSet gachaSet;
};

}  // namespace game
