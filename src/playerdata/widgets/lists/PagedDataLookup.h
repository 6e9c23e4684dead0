#pragma once

#include "engine/base/Delegate.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/InspectablePredicate.h"

#include <algorithm>

namespace game {

/// One of the tables that a list can show.
struct PageSettingsValue {
    DESCRIBE_RECORD(PageSettingsValue)

    /// By which code and tab buttons choose it.
    std::string PageID;
    /// The path of its table.
    std::string DataID;
    /// The entries that it shows, as its template says it.
    InspectablePredicate InspectableFilter;
    std::string PageName;
    /// Shows this page.
    Ref<SceneObject> TabButton;
    /// Columns and rows; without rows there are as many as the entries need.
    Vec2 Size{5, 0};
};

/// Shows the entries of a table of the player's data, one page of them at a time. Those derived from it draw them.
class PagedDataLookup : public DataLookup {
    DESCRIBE(PagedDataLookup, DataLookup)
public:
    struct Item {
        std::string key;
        engine::Value value;
    };

    std::vector<PageSettingsValue> PageSettings;
    /// Below 0 when the first item comes first. Without it, they come as they stand in the table.
    Delegate<int32_t(const Table&, const Table&)> SortingComparison;
    /// -1, 0 or 1: for comparisons by the number under a key.
    static int32_t CompareNumbers(std::string_view key, const Table& a, const Table& b, int32_t missing = 0);

    virtual int CurrentPageIndex() const { return currentPageIndex; }
    virtual void SetCurrentPageIndex(int value);
    const std::string& CurrentPageID() const { return CurrentPageSettings().PageID; }
    /// An id without a page changes nothing.
    void SetCurrentPageID(std::string_view value);
    const PageSettingsValue& CurrentPageSettings() const { return PageSettings.at(currentPageIndex); }
    int CurrentPageNumColumns() const { return std::max(int(CurrentPageSettings().Size.x), 1); }

    /// The entries of the present page that pass its filter.
    virtual std::vector<Item> ItemsCollectionList() const;
    /// The same in their order.
    std::vector<Item> SortedItems() const;
    virtual void DrawList() = 0;

    std::string GetItemDataIDFromKey(std::string_view key) const;
    std::string GetItemKeyFromDataID(std::string dataID) const;

    /// Shows the first page, unless the list is bound already.
    void OnStarted() override;
    void OnEnabled() override;

protected:
    PageSettingsValue& EditCurrentPage() { return PageSettings.at(currentPageIndex); }
    QZ::Function<bool, const Table&> GetFilter() const;
    /// The list will be drawn, so what arrives now can wait.
    bool IsSwitchingCurrentPageIndex() const { return isSwitchingCurrentPageIndex; }

private:
    bool isSwitchingCurrentPageIndex = false;
    int currentPageIndex = 0;
};

}  // namespace game
