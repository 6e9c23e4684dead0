/*
 * Turns a table of the player's data into the filtered and sorted entries of one page, and
 * switches between pages. Choosing a page binds the list to that page's path and then calls
 * DrawList(), for which derived classes get their entries from SortedItems().
 */
#include "playerdata/widgets/lists/PagedDataLookup.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(PageSettingsValue, PageID, DataID, InspectableFilter, PageName, TabButton, Size)
DESCRIBE_MEMBERS(PagedDataLookup, PageSettings)

static Table TableOf(const Value& item) {
    // An entry that isn't a table is treated as an empty one, so filters and orders can still run
    // on it.
    auto* table = item.As<Table>();
    return table ? *table : Table();
}

int32_t PagedDataLookup::CompareNumbers(std::string_view key, const Table& a, const Table& b, int32_t missing) {
    const int32_t numberA = QZ::Dot::Integer(key, a, missing);
    const int32_t numberB = QZ::Dot::Integer(key, b, missing);
    // Comparing instead of subtracting can't overflow, however far apart the numbers are.
    return numberA < numberB ? -1 : numberA > numberB;
}

void PagedDataLookup::OnStarted() {
    if (dataIDList.empty() && !PageSettings.empty()) dataIDList = {PageSettings[0].DataID};
    Super::OnStarted();
}

void PagedDataLookup::OnEnabled() {
    if (HasStarted()) DrawList();
}

void PagedDataLookup::SetCurrentPageIndex(int value) {
    // at() throws for an index out of range before anything has changed, so currentPageIndex stays
    // valid.
    const std::string dataID = PageSettings.at(value).DataID;
    currentPageIndex = value;
    isSwitchingCurrentPageIndex = true;
    SetDefaultDataID(dataID);
    isSwitchingCurrentPageIndex = false;
    DrawList();
}

void PagedDataLookup::SetCurrentPageID(std::string_view value) {
    const auto page = std::ranges::find(PageSettings, value, &PageSettingsValue::PageID);
    if (page != PageSettings.end()) SetCurrentPageIndex(int(page - PageSettings.begin()));
}

QZ::Function<bool, const Table&> PagedDataLookup::GetFilter() const {
    // A list whose template binds a path directly may have no pages.
    const InspectablePredicate all;
    return (PageSettings.empty() ? all : CurrentPageSettings().InspectableFilter).ToNativePredicate();
}

std::vector<PagedDataLookup::Item> PagedDataLookup::ItemsCollectionList() const {
    std::vector<Item> items;
    const auto accepts = GetFilter();
    for (const auto& [key, value] : GetDefaultLookupData<Table>()) {
        if (accepts(TableOf(value))) items.push_back({key, value});
    }
    return items;
}

std::vector<PagedDataLookup::Item> PagedDataLookup::SortedItems() const {
    std::vector<Item> items = ItemsCollectionList();
    if (!SortingComparison) return items;
    // Stable, so entries that compare as equal keep the order of the table.
    std::ranges::stable_sort(items, [this](const Item& a, const Item& b) {
        return SortingComparison(TableOf(a.value), TableOf(b.value)) < 0;
    });
    return items;
}

std::string PagedDataLookup::GetItemDataIDFromKey(std::string_view key) const {
    return DefaultDataID() + "." + std::string(key);
}

std::string PagedDataLookup::GetItemKeyFromDataID(std::string dataID) const {
    const std::string prefix = DefaultDataID() + ".";
    // For a list bound to "tasks", "tasks.task4" becomes "task4". An id without the prefix is
    // returned unchanged.
    for (size_t at; (at = dataID.find(prefix)) != dataID.npos;) dataID.erase(at, prefix.size());
    return dataID;
}

}  // namespace game
