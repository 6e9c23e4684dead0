/*
 * Builds a relic machine from a store set: texts by group name, price and loot list from the first
 * box.
 */
#include "dungeon/items/RelicMachineModel.h"

#include "dungeon/items/ItemCatalogs.h"
#include "dungeon/records/ProfileManager.h"
#include "shell/util/text/GlobalStringData.h"

namespace game {

RelicMachineModel::RelicMachineModel(const std::string& groupName, const QZ::Lumox::GachaSet& gachaSet)
    : groupName(groupName), gachaSet(gachaSet) {
    const GlobalStringData& texts = GlobalStringData::Instance();
    displayName = texts.GetString("RelicMachineName_" + groupName);
    description = texts.GetString("RelicMachineDescription_" + groupName);
    shortDescription = texts.GetString("RelicMachineShortDescription_" + groupName);
    const QZ::Lumox::GachaBox* box = GachaBox();
    // The texts are set by now, so a set without boxes keeps them, with costs of 0 and no loot.
    if (!box) return;
    hardCurrencyCost = box->HardCurrency.Cost;
    socialCurrencyCost = box->SoftCurrency.Cost;
    if (box->PossiblePrizes.empty()) return;
    // Only the first prize counts, and its data is the name of a loot list.
    if (auto* list = LootListCatalog::Instance().GetModel(box->PossiblePrizes.front().Data))
        lootLists.emplace_back(list);
}

int32_t RelicMachineModel::BalanceInMachineCurrency() const {
    const ProfileManager& profile = ProfileManager::Instance();
    // Hard currency goes first, as in Cost(); a different order would divide one currency by the
    // other's price.
    if (hardCurrencyCost > 0) return profile.HardCurrency();
    return socialCurrencyCost > 0 ? profile.SocialCurrency() : 0;
}

}  // namespace game
