#pragma once

#include "playerdata/widgets/lists/PagedDataLookup.h"

namespace engine {
class WrapContent;
}

namespace game {

/// An entry of a ListViewDataLookup, bound to its item. What stands below it shows that.
class ListItemDataLookup : public DataLookup {
    DESCRIBE(ListItemDataLookup, DataLookup)
};

/// Shows a table of the player's data in a single row or column of its ScrollView, with an object for each item.
class ListViewDataLookup : public PagedDataLookup {
    DESCRIBE(ListViewDataLookup, PagedDataLookup)
public:
    /// What all entries are copies of.
    Ref<ListItemDataLookup> item_template;
    /// Holds the entries. Its WrapContent says how far apart they stand.
    Ref<SceneObject> SlotsContainer;

    const std::vector<Ref<ListItemDataLookup>>& Slots() const { return slots; }
    /// Whether what has arrived changes the list.
    virtual bool PreDraw() { return true; }
    void DrawList() override;
    ListItemDataLookup& SeedItem(int slotIndex, const std::string& itemDataID);
    /// Scrolls a row by so many entries.
    void ScrollToFrame(int frames);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;

private:
    WrapContent& GetContainer() const;
    /// Puts the first entry at the start of the view.
    void AlignContainer();

    std::vector<Ref<ListItemDataLookup>> slots;
};

/// The tasks that the player follows, by their type.
class TaskFollowListDataLookup : public ListViewDataLookup {
    DESCRIBE(TaskFollowListDataLookup, ListViewDataLookup)
public:
    void OnStarted() override;
};

/// Chooses and sorts the entries for a list that a derived class draws.
class UIScrollListLogicDataLookup : public PagedDataLookup {
    DESCRIBE(UIScrollListLogicDataLookup, PagedDataLookup)
public:
    void DrawList() override { RealDrawList(SortedItems()); }
    virtual void RealDrawList(const std::vector<Item>& /*items*/) {}

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
