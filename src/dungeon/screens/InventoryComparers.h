#pragma once

#include "dungeon/screens/CorvaneDragDropInventory.h"

namespace game {

/// The order of an inventory screen's items: negative if x comes first. Null comes before all others.
struct InventoryComparer {
    eItemSortType sortType = eItemSortType::Rarity;

    int Compare(const ItemInstance* x, const ItemInstance* y) const;
    bool operator()(const std::shared_ptr<ItemInstance>& x, const std::shared_ptr<ItemInstance>& y) const {
        return Compare(x.get(), y.get()) < 0;
    }
};

/// The same for spirits.
struct SpiritComparer {
    eSpiritSortType sortType = eSpiritSortType::Rarity;

    int Compare(const SpiritInstance* x, const SpiritInstance* y) const;
    bool operator()(const std::shared_ptr<SpiritInstance>& x, const std::shared_ptr<SpiritInstance>& y) const {
        return Compare(x.get(), y.get()) < 0;
    }
};

}  // namespace game
