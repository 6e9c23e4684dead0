#pragma once

#include "playerdata/widgets/lists/InventoryUIListDataLookup.h"

namespace game {

/// A page of a bag of which the player can use only a part.
struct GAMPageSettingsValue : PageSettingsValue {
    DESCRIBE_RECORD(GAMPageSettingsValue)

    /// Where the server tells how many slots there are ("total") and how many are unlocked ("max_size").
    std::string SlotsSettingsDataID;
};

/// A bag with as many slots as the server says. Those that the player hasn't unlocked yet are locked, and the first of
/// them offers to unlock more.
class InventoryLockableSlotsUIListDataLookup : public InventoryUIListDataLookup {
    DESCRIBE(InventoryLockableSlotsUIListDataLookup, InventoryUIListDataLookup)
public:
    /// In place of PageSettings.
    std::vector<GAMPageSettingsValue> GAMPageSettingsEditor;

    const std::vector<GAMPageSettingsValue>& GAMPageSettings() const { return GAMPageSettingsEditor; }
    const std::string& CurrentServerSlotsSettingsDataID() const;
    /// None until the server has told them.
    Value CurrentServerSlotsSettings() const;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void SetCurrentPageIndex(int value) override;
    void DrawList() override;
    void OnStarted() override;

private:
    void RegisterSlotsSettingsDataIDByPageIndex();
};

}  // namespace game
