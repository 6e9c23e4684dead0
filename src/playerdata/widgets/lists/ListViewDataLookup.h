#pragma once

#include "playerdata/widgets/lists/PagedDataLookup.h"

namespace engine {
class WrapContent;
}

namespace game {

/// An entry of a ListViewDataLookup. It is bound to its item, which the widgets below it show.
class ListItemDataLookup : public DataLookup {
    DESCRIBE(ListItemDataLookup, DataLookup)
};

/// Shows a table of the player's data in a single row or column of its ScrollView, with an object for each item.
class ListViewDataLookup : public PagedDataLookup {
    DESCRIBE(ListViewDataLookup, PagedDataLookup)
public:
    /// The template of the entries.
    Ref<ListItemDataLookup> item_template;
    /// The parent of the entries. Its WrapContent has the distance between them.
    Ref<SceneObject> SlotsContainer;

    const std::vector<Ref<ListItemDataLookup>>& Slots() const { return slots; }
    /// Called before the list is drawn. False if the new data doesn't change it.
    virtual bool PreDraw() { return true; }
    void DrawList() override;
    ListItemDataLookup& SeedItem(int slotIndex, const std::string& itemDataID);
    /// Scrolls a horizontal list by this many entries.
    void ScrollToFrame(int frames);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;

private:
    WrapContent& GetContainer() const;
    /// Scrolls to the first entry.
    void AlignContainer();

    std::vector<Ref<ListItemDataLookup>> slots;
};

/// The tasks that the player follows, by their type. No screen has it yet.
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
