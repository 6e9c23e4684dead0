#pragma once

#include "engine/base/Delegate.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/InspectablePredicate.h"

#include <algorithm>

namespace game {

/// One of the tables that a list can show.
struct PageSettingsValue {
    DESCRIBE_RECORD(PageSettingsValue)

    /// The id by which code and tab buttons choose the page.
    std::string PageID;
    /// The path of the page's table.
    std::string DataID;
    /// The filter for the shown entries, as the template defines it.
    InspectablePredicate InspectableFilter;
    std::string PageName;
    /// The button that shows this page.
    Ref<SceneObject> TabButton;
    /// Columns and rows; without rows there are as many as the entries need.
    Vec2 Size{5, 0};
};

/// Base of lists that show the entries of a table of the player's data, one page at a time. Derived classes draw them.
class PagedDataLookup : public DataLookup {
    DESCRIBE(PagedDataLookup, DataLookup)
public:
    struct Item {
        std::string key;
        engine::Value value;
    };

    std::vector<PageSettingsValue> PageSettings;
    /// Negative if the first item comes first. If not set, the items keep the order of the table.
    Delegate<int32_t(const Table&, const Table&)> SortingComparison;
    /// Compares by the number under a key; returns -1, 0 or 1.
    static int32_t CompareNumbers(std::string_view key, const Table& a, const Table& b, int32_t missing = 0);

    virtual int CurrentPageIndex() const { return currentPageIndex; }
    virtual void SetCurrentPageIndex(int value);
    const std::string& CurrentPageID() const { return CurrentPageSettings().PageID; }
    /// Does nothing if there is no page with this id.
    void SetCurrentPageID(std::string_view value);
    const PageSettingsValue& CurrentPageSettings() const { return PageSettings.at(currentPageIndex); }
    int CurrentPageNumColumns() const { return std::max(int(CurrentPageSettings().Size.x), 1); }

    /// The entries of the present page that pass its filter.
    virtual std::vector<Item> ItemsCollectionList() const;
    /// The same entries, sorted.
    std::vector<Item> SortedItems() const;
    virtual void DrawList() = 0;

    std::string GetItemDataIDFromKey(std::string_view key) const;
    std::string GetItemKeyFromDataID(std::string dataID) const;

    /// Shows the first page, unless the list is already bound to a path.
    void OnStarted() override;
    void OnEnabled() override;

protected:
    PageSettingsValue& EditCurrentPage() { return PageSettings.at(currentPageIndex); }
    QZ::Function<bool, const Table&> GetFilter() const;
    /// True while the page changes: the list will be drawn anyway, so updates can be ignored.
    bool IsSwitchingCurrentPageIndex() const { return isSwitchingCurrentPageIndex; }

private:
    bool isSwitchingCurrentPageIndex = false;
    int currentPageIndex = 0;
};

}  // namespace game
