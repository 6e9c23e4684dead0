#pragma once

#include "playerdata/widgets/lists/InventoryUIListDataLookup.h"

namespace game {

/// A page of a bag whose slots the player unlocks over time.
struct GAMPageSettingsValue : PageSettingsValue {
    DESCRIBE_RECORD(GAMPageSettingsValue)

    /// The path of a table with the number of slots ("total") and of unlocked ones ("max_size").
    std::string SlotsSettingsDataID;
};

/// A bag with as many slots as the server says. Those that the player hasn't unlocked yet are locked, and the first of
/// them offers to unlock more.
class InventoryLockableSlotsUIListDataLookup : public InventoryUIListDataLookup {
    DESCRIBE(InventoryLockableSlotsUIListDataLookup, InventoryUIListDataLookup)
public:
    /// Used instead of PageSettings.
    std::vector<GAMPageSettingsValue> GAMPageSettingsEditor;

    const std::vector<GAMPageSettingsValue>& GAMPageSettings() const { return GAMPageSettingsEditor; }
    const std::string& CurrentServerSlotsSettingsDataID() const;
    /// The current page's table of slot numbers; none until the server has sent it.
    Value CurrentServerSlotsSettings() const;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void SetCurrentPageIndex(int value) override;
    void DrawList() override;
    void OnStarted() override;

private:
    void RegisterSlotsSettingsDataIDByPageIndex();
};

}  // namespace game
