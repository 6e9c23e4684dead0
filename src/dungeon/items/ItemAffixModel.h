#pragma once

#include "characters/stats/StatModifierModel.h"
#include "dungeon/items/LootListFilter.h"

namespace game {

/// A quality that can be rolled onto an item, such as "of the Bear".
class ItemAffixModel : public BaseDataModel {
    DESCRIBE(ItemAffixModel, BaseDataModel)
public:
    std::string affixName = "New Affix";
    /// For tooltips; {0}, {1} … stand for the values of the stat modifiers.
    std::string affixDescription;
    bool shouldShowInTooltip = true;
    int32_t affixBudgetCost = 0;
    /// The weight with which it is chosen.
    float affixWeight = 0;
    /// An item has it only once.
    bool isUnique = false;
    /// The affix can be on items that at least one of these filters accepts.
    std::vector<Ref<LootListFilter>> requirements;
    std::vector<Ref<StatModifierModel>> statModifiers;

    const std::string& GetName() const override { return affixName; }
    bool IsAllowedOn(const ItemModel& item) const;

protected:
    std::vector<std::string_view> ServerDataFields() const override;
};

}  // namespace game
