#pragma once

#include "playerdata/widgets/lists/InventoryLockableSlotsUIListDataLookup.h"

namespace game {

/// Offers more room for diamonds when the player clicks a locked slot of a bound bag.
class EquipmentViewUnlockSlotsHandler : public DataLookup {
    DESCRIBE(EquipmentViewUnlockSlotsHandler, DataLookup)
public:
    Ref<InventoryLockableSlotsUIListDataLookup> ItemsList;
    int32_t UnlockCost = 100;

    void OpenUnlockSlotsPopup();
    void OnCloseUnlockDialog(int result);

    void OnStarted() override;

private:
    void OnItemUserInteraction(UIBindableItemDataLookup& slot, const UIUserInteractionEventArgs& interaction);
    Task WarnOfTooFewDiamonds();
};

}  // namespace game
