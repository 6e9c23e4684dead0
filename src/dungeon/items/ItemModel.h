#pragma once

#include "characters/stats/StatModifierModel.h"
#include "dungeon/items/EquipmentModel.h"
#include "dungeon/items/ItemTypes.h"

#include <memory>

namespace game {

class ItemAffixModel;
class ItemInstance;

/// A kind of item.
class ItemModel : public BaseDataModel {
    DESCRIBE(ItemModel, BaseDataModel)
public:
    /// The variables that the formulas of items and affixes can use.
    static constexpr std::string_view AllowedVariables[] = {"Level", "Rarity"};

    std::string itemName = "New Item";
    std::string displayName = "New Item";
    Ref<EquipmentModel> itemArt;
    eItemType itemType{};
    bool noAffixes = false;
    bool isUnique = false;
    eItemRarity rarity = eItemRarity::Common;
    int32_t minLevel = 1;
    int32_t maxLevel = 1;
    eClassSet classRequirement{};
    std::vector<Ref<StatModifierModel>> statModifiers;

    const std::string& GetName() const override { return itemName; }
    /// The name of the class that can use it; "Sorcerer" if both can, "" if neither can.
    std::string_view GetClassString() const;
    /// True if the class can use the item and wear its art.
    bool isClassFit(eClass characterClass) const;
    /// The affixes that may be rolled onto the item, whatever they cost.
    std::vector<ItemAffixModel*> FindAllowedAffixes() const;
    /// An item of this kind with random affixes.
    std::shared_ptr<ItemInstance> MakeRandomItemInstance(int32_t dungeonLevel) const;

    Table GetServerData() const override;

protected:
    std::vector<std::string_view> ServerDataFields() const override;

private:
    std::vector<ItemAffixModel*> FilterAllowedAffixes(int32_t affixBudget,
                                                      const std::vector<ItemAffixModel*>& ignoredAffixes) const;
};

}  // namespace game
