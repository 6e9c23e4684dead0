/*
 * Draws bag pages whose slot count comes from a server table and locks the slots past the unlocked
 * count. Switching pages registers the path of the page's table, an update at that path triggers a
 * redraw, and a draw converts the counts to rows before the base class lays out the slots.
 */
#include "playerdata/widgets/lists/InventoryLockableSlotsUIListDataLookup.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "playerdata/tree/DataID.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

#include <algorithm>
#include <cmath>

namespace game {

DESCRIBE_MEMBERS(GAMPageSettingsValue, PageID, DataID, InspectableFilter, PageName, TabButton, Size,
                 SlotsSettingsDataID)
DESCRIBE_MEMBERS(InventoryLockableSlotsUIListDataLookup, GAMPageSettingsEditor)

void InventoryLockableSlotsUIListDataLookup::OnStarted() {
    // Must come before the base start, because PagedDataLookup picks the first page's DataID from
    // PageSettings. The copies lose SlotsSettingsDataID, so that is read from
    // GAMPageSettingsEditor.
    PageSettings.assign(GAMPageSettingsEditor.begin(), GAMPageSettingsEditor.end());
    Super::OnStarted();
}

const std::string& InventoryLockableSlotsUIListDataLookup::CurrentServerSlotsSettingsDataID() const {
    return GAMPageSettingsEditor.at(CurrentPageIndex()).SlotsSettingsDataID;
}

Value InventoryLockableSlotsUIListDataLookup::CurrentServerSlotsSettings() const {
    const Value settings = GetLookupData<Value>(CurrentServerSlotsSettingsDataID());
    return settings.As<Table>() ? settings : Value();
}

void InventoryLockableSlotsUIListDataLookup::SetCurrentPageIndex(int value) {
    Super::SetCurrentPageIndex(value);
    // Runs after the base has stored the new index, because the path is looked up by it.
    RegisterSlotsSettingsDataIDByPageIndex();
}

void InventoryLockableSlotsUIListDataLookup::RegisterSlotsSettingsDataIDByPageIndex() {
    const std::string& dataID = CurrentServerSlotsSettingsDataID();
    if (!dataID.empty() && !IsDataIDRegistered(dataID)) RegisterDataID(dataID, true);
}

void InventoryLockableSlotsUIListDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    Super::OnLookupUpdate(dataID, value);
    if (!dataID.empty() && AreDataIDEqual(dataID, CurrentServerSlotsSettingsDataID())) DrawList();
}

void InventoryLockableSlotsUIListDataLookup::DrawList() {
    const Value settings = CurrentServerSlotsSettings();
    if (!settings) return ClearGrid();
    const auto columns = float(CurrentPageNumColumns());
    const auto countRows = [&](const char* key) {
        constexpr int32_t kMostSlots = 1000;
        return float(std::clamp(QZ::Dot::Integer(key, settings, 0), 0, kMostSlots)) / columns;
    };
    const float rows = countRows("total");
    EditCurrentPage().Size.y = rows;
    Super::DrawList();

    // Slots are unlocked in whole rows.
    const auto firstLocked = size_t((rows - std::floor(rows - countRows("max_size"))) * columns);
    // With 5 columns, a total of 30 and a max_size of 18 give 6 and 3.6 rows. floor(2.4) leaves 2
    // locked rows, so locking starts at slot (6 - 2) * 5 = 20.
    for (size_t i = firstLocked; i < Slots().size(); ++i) Slots()[i]->SetLocked(true);
    if (firstLocked < Slots().size()) Slots()[firstLocked]->ShowUnlockNotice();
}

}  // namespace game
