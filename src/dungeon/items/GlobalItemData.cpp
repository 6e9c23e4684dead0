/*
 * Answers lookups in the shared item settings: affix budgets, default weapons and stat names. The
 * names are stored as two parallel lists, but GetStatName reads a map, so a change to the lists
 * shows only after LoadStatNamesMap.
 */
#include "dungeon/items/GlobalItemData.h"

#include "characters/data/GlobalAsset.h"
#include "engine/base/Describe.h"
#include "service/Hooks.h"

namespace game {

DESCRIBE_MEMBERS(GlobalItemData, rarityAffixBudgets, statNameMapKeys, statNameMapValues, defaultSorcererWeapon,
                 defaultBarbarianWeapon, startingSpiritLootList, mediumGoldThreshold, largeGoldThreshold)

static const QZ::Lumox::HubStart start("GlobalItemData", [](const QZ::Lumox::Config&) {
    // The instance is fetched on each call and not captured, so registering the function doesn't
    // need the asset yet.
    eStatTypeExtensions::NameSource() = [](eStatType stat) { return GlobalItemData::Instance().GetStatName(stat); };
});

GlobalItemData& GlobalItemData::Instance() {
    return GetGlobalAsset<GlobalItemData>();
}

int32_t GlobalItemData::GetAffixBudget(eItemRarity rarity) const {
    // A negative number becomes a huge index here, so the one size check covers both ends.
    const auto index = static_cast<size_t>(rarity);
    return index < rarityAffixBudgets.size() ? rarityAffixBudgets[index] : 0;
}

ItemModel* GlobalItemData::GetDefaultWeapon(eClass characterClass) const {
    switch (characterClass) {
        case eClass::Sorcerer: return defaultSorcererWeapon.Get();
        case eClass::Barbarian: return defaultBarbarianWeapon.Get();
        default: return nullptr;
    }
}

std::string GlobalItemData::GetStatName(eStatType stat) const {
    const auto name = statNames.find(stat);
    return name == statNames.end() ? "" : name->second;
}

void GlobalItemData::LoadStatNamesMap() {
    // Surplus entries of the longer list are ignored: 3 keys and 2 values give 2 names. For a
    // repeated key the last name wins.
    const size_t count = std::min(statNameMapKeys.size(), statNameMapValues.size());
    for (size_t i = 0; i < count; ++i) statNames[statNameMapKeys[i]] = statNameMapValues[i];
}

void GlobalItemData::SaveStatNamesMap() {
    statNameMapKeys.clear();
    statNameMapValues.clear();
    for (const auto& [stat, name] : statNames) {
        statNameMapKeys.push_back(stat);
        statNameMapValues.push_back(name);
    }
}

void GlobalItemData::OnLoaded(AssetFile& file) {
    DataAsset::OnLoaded(file);
    LoadStatNamesMap();
}

}  // namespace game
