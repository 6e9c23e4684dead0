/*
 * Decides which items an affix may be on and names its fields for the server.
 */
#include "dungeon/items/ItemAffixModel.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(ItemAffixModel, affixName, affixDescription, shouldShowInTooltip, affixBudgetCost, affixWeight,
                 isUnique, requirements, statModifiers)

bool ItemAffixModel::IsAllowedOn(const ItemModel& item) const {
    // One accepting filter is enough. Null filters are skipped, and an affix without filters is
    // allowed on no item.
    return std::ranges::any_of(requirements,
                               [&](const Ref<LootListFilter>& filter) { return filter && filter->TestItem(item); });
}

std::vector<std::string_view> ItemAffixModel::ServerDataFields() const {
    return {"affixName", "affixBudgetCost", "affixWeight", "isUnique"};
}

}  // namespace game
