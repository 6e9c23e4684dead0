/*
 * Orders items and spirits for sorting by a chosen key, with a negative, zero or positive result.
 * A missing instance comes first, then the key decides, and equal keys fall back to the ids. Keys
 * that are read from the model also put a missing model first. Rarity and the level of spirits are
 * compared in reverse, so that the highest comes first.
 */
#include "dungeon/screens/InventoryComparers.h"

#include "content/texts/Formats.h"
#include "dungeon/items/ItemInstance.h"
#include "dungeon/items/ItemModel.h"
#include "dungeon/items/SpiritInstance.h"
#include "dungeon/items/SpiritModel.h"

namespace game {

template <class T>
static int Order(const T& x, const T& y) {
    // Needs only operator<, and can't overflow as a subtraction could: 1 and 9 give -1, 9 and 1
    // give 1, equal values 0.
    return x < y ? -1 : int(y < x);
}

/// Null comes first. Empty if neither is null.
static std::optional<int> OrderMissing(const void* x, const void* y) {
    if (x && y) return std::nullopt;
    // False is less than true, so null against an object gives -1, and two nulls give 0.
    return Order(x != nullptr, y != nullptr);
}

static int Compare(eItemSortType sortType, const ItemInstance& x, const ItemInstance& y) {
    // The level belongs to the instance, so it works without a model. Low levels come first here.
    if (sortType == eItemSortType::Level) return Order(x.Level(), y.Level());
    const ItemModel* first = x.Model();
    const ItemModel* second = y.Model();
    if (const auto missing = OrderMissing(first, second)) return *missing;
    switch (sortType) {
        case eItemSortType::Type: return Order(first->itemType, second->itemType);
        // The swapped arguments put the higher rarity first.
        case eItemSortType::Rarity: return Order(second->rarity, first->rarity);
        case eItemSortType::Class: return Order(first->classRequirement, second->classRequirement);
        case eItemSortType::Name: return QZ::Localizer::Compare(first->displayName, second->displayName);
        default: return 0;
    }
}

int InventoryComparer::Compare(const ItemInstance* x, const ItemInstance* y) const {
    if (const auto missing = OrderMissing(x, y)) return *missing;
    const int order = game::Compare(sortType, *x, *y);
    // Gives a fixed order to different items with the same key.
    return order ? order : Order(x->ItemId(), y->ItemId());
}

static int Compare(eSpiritSortType sortType, const SpiritInstance& x, const SpiritInstance& y) {
    if (sortType == eSpiritSortType::Level) return Order(y.Level, x.Level);
    const SpiritModel* first = x.Model();
    const SpiritModel* second = y.Model();
    if (const auto missing = OrderMissing(first, second)) return *missing;
    switch (sortType) {
        case eSpiritSortType::Rarity: return Order(second->rarity, first->rarity);
        case eSpiritSortType::Element: return Order(first->element, second->element);
        case eSpiritSortType::Name: return QZ::Localizer::Compare(first->displayName, second->displayName);
        default: return 0;
    }
}

int SpiritComparer::Compare(const SpiritInstance* x, const SpiritInstance* y) const {
    if (const auto missing = OrderMissing(x, y)) return *missing;
    const int order = game::Compare(sortType, *x, *y);
    return order ? order : Order(x->SpiritId(), y->SpiritId());
}

}  // namespace game
