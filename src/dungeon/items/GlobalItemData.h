#pragma once

#include "dungeon/items/ItemModel.h"
#include "dungeon/items/LootListModel.h"

#include <map>

namespace game {

/// Settings that all items share.
class GlobalItemData : public DataAsset {
    DESCRIBE(GlobalItemData, DataAsset)
public:
    /// The maximum total cost of an item's affixes, indexed by rarity.
    std::vector<int32_t> rarityAffixBudgets;
    /// The names of the stats, as two lists of the same length.
    std::vector<eStatType> statNameMapKeys;
    std::vector<std::string> statNameMapValues;
    /// The weapons for characters without one.
    Ref<ItemModel> defaultSorcererWeapon;
    Ref<ItemModel> defaultBarbarianWeapon;
    Ref<LootListModel> startingSpiritLootList;
    int32_t mediumGoldThreshold = 50;
    int32_t largeGoldThreshold = 500;

    static GlobalItemData& Instance();

    /// 0 for a rarity without a budget.
    int32_t GetAffixBudget(eItemRarity rarity) const;
    /// Null for a class without one.
    ItemModel* GetDefaultWeapon(eClass characterClass) const;

    /// The name that players see; "" for a stat without one.
    std::string GetStatName(eStatType stat) const;
    void LoadStatNamesMap();
    void SaveStatNamesMap();

protected:
    void OnLoaded(AssetFile& file) override;

private:
    std::map<eStatType, std::string> statNames;
};

}  // namespace game
