#pragma once

#include "playerdata/widgets/lists/InventoryLockableSlotsUIListDataLookup.h"

namespace game {

/// When the player clicks a locked slot of a data-bound bag, offers to unlock more slots for diamonds.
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

    bool isBuying = false;
};

}  // namespace game
