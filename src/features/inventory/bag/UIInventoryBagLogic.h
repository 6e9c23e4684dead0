#pragma once

#include "features/inventory/bag/UIInventoryGridScroll.h"
#include "playerdata/widgets/InspectablePredicate.h"

namespace game {

struct BagChangedEvent;

/// The sort order of this bag: by system, then usable items first, then by descending quality and by ids. The
/// data-bound bags have a different order.
namespace BagOrder {
/// Below 0 if x comes first.
int32_t Comparison(const Table& x, const Table& y);
}  // namespace BagOrder

/// Shows the player's items in a grid, sorted and filtered by tab. Also finds the slots that accept an item.
class UIInventoryBagLogic : public Component {
    DESCRIBE(UIInventoryBagLogic, Component)
public:
    struct SelectionFilter {
        DESCRIBE_RECORD(SelectionFilter)
        InspectablePredicate Predicate;
        Ref<UIBindableItem> Slot;
    };
    struct Entry {
        std::string key;
        Table item;
    };

    std::string m_InventoryBagPath = "inventory";
    Ref<UIInventoryGridScroll> m_gridScroll;
    /// The target for items that fly back to the bag.
    Ref<SceneObject> m_FlyTarget;
    InspectablePredicate InspectableFilter;
    /// The number of cells per row.
    int32_t m_Column = 4;
    std::vector<SelectionFilter> m_TargetSlotsMapEntrys;
    Delegate<int32_t(const Table&, const Table&)> SortingComparison = &BagOrder::Comparison;

    /// The first bag that was started; null if there is none.
    static UIInventoryBagLogic* Instance();

    /// The entries that match InspectableFilter.
    std::vector<Entry> ItemsCollectionList() const;
    std::string GetItemDataIDFromKey(const std::string& key) const { return m_InventoryBagPath + "." + key; }
    /// Shows a tab and selects its first item. 0 has all items, 2 has equipment, and 1, 3 and 4 have all other items.
    void RefeshBag(int32_t id = 0);
    void RefreshCurrentTab() { RefeshBag(currentTab); }
    static void ClassifyItems(int32_t id, std::vector<Entry>& entries);
    /// Selects an item and shows it in the detail panel. With an empty value, selects nothing.
    static void SetBagContent(const Value& item);
    // The first suitable slot for the item, or null.
    UIBindableItem* GetAvaliableSlot(const Table& item) const;
    UIBindableItem* GetEmptyAvaliableSlot(const Table& item) const;
    void OnTestUpdate() { m_gridScroll->SetItemDatas({}); }

    void OnStarted() override;

private:
    void OnBagChanged(const BagChangedEvent&);

    int32_t currentTab = 0;
};

}  // namespace game
