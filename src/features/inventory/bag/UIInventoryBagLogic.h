#pragma once

#include "features/inventory/bag/UIInventoryGridScroll.h"
#include "playerdata/widgets/InspectablePredicate.h"

namespace game {

struct BagChangedEvent;

/// The order of this bag, which differs from that of the bound lists: by family, usable items first, then by falling
/// quality and by ids.
namespace BagOrder {
/// Below 0 when x comes first.
int32_t Comparison(const Table& x, const Table& y);
}  // namespace BagOrder

/// Shows the player's items in a grid, sorted and filtered by tab, and knows the slots that they can be moved to.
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
    /// Where items fly that come back to the bag.
    Ref<SceneObject> m_FlyTarget;
    InspectablePredicate InspectableFilter;
    /// The cells in a row.
    int32_t m_Column = 4;
    std::vector<SelectionFilter> m_TargetSlotsMapEntrys;
    Delegate<int32_t(const Table&, const Table&)> SortingComparison = &BagOrder::Comparison;

    /// The first bag that has started; null while there is none.
    static UIInventoryBagLogic* Instance();

    /// The entries that pass the filter.
    std::vector<Entry> ItemsCollectionList() const;
    std::string GetItemDataIDFromKey(const std::string& key) const { return m_InventoryBagPath + "." + key; }
    /// Shows a tab and selects its first item: 0 is everything, 2 equipment, and 1, 3 and 4 all other items.
    void RefeshBag(int32_t id = 0);
    void RefreshCurrentTab() { RefeshBag(currentTab); }
    static void ClassifyItems(int32_t id, std::vector<Entry>& entries);
    /// Selects an item, or none, and shows it in the detail panel.
    static void SetBagContent(const Value& item);
    // The first slot that takes the item; null if there is none.
    UIBindableItem* GetAvaliableSlot(const Table& item) const;
    UIBindableItem* GetEmptyAvaliableSlot(const Table& item) const;
    void OnTestUpdate() { m_gridScroll->SetItemDatas({}); }

    void OnStarted() override;

private:
    void OnBagChanged(const BagChangedEvent&);

    int32_t currentTab = 0;
};

}  // namespace game
