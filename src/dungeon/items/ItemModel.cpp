/*
 * Describes a kind of item and rolls instances of it. MakeRandomItemInstance spends the budget of
 * the item's rarity: each round filters the affixes that are allowed and affordable, then chooses
 * one by weight. The catalogue is searched anew in each round, and GetServerData uses the same
 * search to list the allowed affixes.
 */
#include "dungeon/items/ItemModel.h"

#include "dungeon/items/GlobalItemData.h"
#include "dungeon/items/ItemCatalogs.h"
#include "dungeon/items/ItemInstance.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"

namespace game {

DESCRIBE_MEMBERS(ItemModel, itemName, displayName, itemArt, itemType, noAffixes, isUnique, rarity, minLevel, maxLevel,
                 classRequirement, statModifiers)

static bool Has(eClassSet classes, eClass characterClass) {
    // Classes are bits, so a set can hold several. A class with the value 0 is in no set.
    return (static_cast<int32_t>(classes) & static_cast<int32_t>(characterClass)) != 0;
}

std::string_view ItemModel::GetClassString() const {
    // If both classes are allowed, the result is still "Sorcerer".
    if (Has(classRequirement, eClass::Sorcerer)) return "Sorcerer";
    if (Has(classRequirement, eClass::Barbarian)) return "Barbarian";
    return "";
}

bool ItemModel::isClassFit(eClass characterClass) const {
    // The item and its art must both list the class, so an item without art fits nobody.
    return Has(classRequirement, characterClass) && itemArt && Has(itemArt->availableClass, characterClass);
}

std::vector<ItemAffixModel*> ItemModel::FindAllowedAffixes() const {
    std::vector<ItemAffixModel*> allowed;
    for (const Ref<ItemAffixModel>& affix : ItemAffixCatalog::Instance().GetAllModels()) {
        if (affix->IsAllowedOn(*this)) allowed.push_back(affix.Get());
    }
    return allowed;
}

std::vector<ItemAffixModel*> ItemModel::FilterAllowedAffixes(int32_t affixBudget,
                                                             const std::vector<ItemAffixModel*>& ignoredAffixes) const {
    std::vector<ItemAffixModel*> allowed = FindAllowedAffixes();
    std::erase_if(allowed, [&](const ItemAffixModel* affix) {
        // An affix that costs exactly the remaining budget still passes.
        return affix->affixBudgetCost > affixBudget || std::ranges::find(ignoredAffixes, affix) != ignoredAffixes.end();
    });
    return allowed;
}

/// By weight.
static ItemAffixModel& ChooseAffixFromList(const std::vector<ItemAffixModel*>& allowedAffixes) {
    float sum = 0;
    for (const ItemAffixModel* affix : allowedAffixes) sum += affix->affixWeight;
    // Each affix covers a stretch as long as its weight. With weights 1 and 3, a roll of 0.5
    // chooses the first and a roll of 2 the second. The list must not be empty, which the caller
    // checks.
    const float roll = GetRandom().Range(0.0f, sum);
    float total = 0;
    for (ItemAffixModel* affix : allowedAffixes) {
        total += affix->affixWeight;
        if (roll <= total) return *affix;
    }
    return *allowedAffixes.front();
}

std::shared_ptr<ItemInstance> ItemModel::MakeRandomItemInstance(int32_t dungeonLevel) const {
    std::vector<int32_t> affixIds;
    std::vector<ItemAffixModel*> uniqueAffixes;
    int32_t budget = noAffixes ? 0 : GlobalItemData::Instance().GetAffixBudget(rarity);
    // Every round that goes on takes at least 1 from the budget, so the loop ends. With a budget
    // of 5, an affix for 2 leaves 3, and affixes for 4 drop out of the next round.
    while (budget >= 1) {
        const std::vector<ItemAffixModel*> allowed = FilterAllowedAffixes(budget, uniqueAffixes);
        if (allowed.empty()) break;
        ItemAffixModel& affix = ChooseAffixFromList(allowed);
        if (affix.affixBudgetCost < 1) {
            // Adding it would never use up the budget.
            QZ::Debug::LogError("The affix {0} costs nothing; the item {1} gets no more affixes", affix.affixName,
                                itemName);
            break;
        }
        affixIds.push_back(affix.id);
        budget -= affix.affixBudgetCost;
        // Only unique affixes are barred from later rounds; others can be rolled again and then
        // appear twice in the list.
        if (affix.isUnique) uniqueAffixes.push_back(&affix);
    }
    return std::make_shared<ItemInstance>(id, dungeonLevel, rarity, std::move(affixIds));
}

Table ItemModel::GetServerData() const {
    Table data = BaseDataModel::GetServerData();
    List allowedAffixes;
    for (const ItemAffixModel* affix : FindAllowedAffixes()) allowedAffixes.Add(affix->id);
    // The allowed affixes are computed from the filters and aren't a member, so they are added to
    // the base class's table here.
    data.Set("allowedAffixes", allowedAffixes);
    return data;
}

std::vector<std::string_view> ItemModel::ServerDataFields() const {
    return {"itemName", "noAffixes", "isUnique", "minLevel", "maxLevel", "classRequirement"};
}

}  // namespace game
