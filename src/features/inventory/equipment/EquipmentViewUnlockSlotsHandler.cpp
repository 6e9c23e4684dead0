/*
 * Sells additional bag slots to the player. A click on a locked slot stores the current page id
 * and opens a confirmation, and confirming it checks the diamonds before the request goes out. The
 * isBuying flag spans the time from sending to the reply and keeps the dialog from opening again
 * meanwhile. If there are too few diamonds, a warning follows and nothing is sent.
 */
#include "features/inventory/equipment/EquipmentViewUnlockSlotsHandler.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/tree/DataLookupLumoxManager.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"
#include "service/EndPoint.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using QZ::Localizer::GetString;

DESCRIBE_MEMBERS(EquipmentViewUnlockSlotsHandler, ItemsList, UnlockCost, OpenUnlockSlotsPopup)

void EquipmentViewUnlockSlotsHandler::OnStarted() {
    Super::OnStarted();
    ItemsList->OnItemUserInteraction.Add(this, &EquipmentViewUnlockSlotsHandler::OnItemUserInteraction);
}

void EquipmentViewUnlockSlotsHandler::OnItemUserInteraction(UIBindableItemDataLookup& slot,
                                                            const UIUserInteractionEventArgs& interaction) {
    // Clicks on unlocked slots are left to the other listeners of the list.
    if (interaction.InteractionType != InteractionTypeValue::CLICK || !slot.Locked()) return;
    // Stored before the dialog opens, so the page id in the cache belongs to the slot that was
    // clicked.
    DataLookupsCache::Instance().CacheData(DefaultDataID(), ItemsList->CurrentPageID());
    OpenUnlockSlotsPopup();
}

void EquipmentViewUnlockSlotsHandler::OpenUnlockSlotsPopup() {
    // The slot stays locked until the reply arrives, and the player would pay again.
    if (isBuying) return;
    MessageDialog::Show({.title = GetString("ID_BAG_UNLOCK_TITLE"),
                         .content = GetString("ID_BAG_UNLOCK_TEXT"),
                         .ok = GetString("ID_BAG_UNLOCK"),
                         .cancel = GetString("ID_DIALOG_BUTTON_CANCEL"),
                         .hideCloseButton = true,
                         .onClose = {this, &EquipmentViewUnlockSlotsHandler::OnCloseUnlockDialog},
                         .alignment = Alignment::Center});
}

void EquipmentViewUnlockSlotsHandler::OnCloseUnlockDialog(int result) {
    // Only the result 0 goes on to the purchase; any other way of closing the dialog ends here.
    if (result != 0) return;
    // A balance equal to the cost is enough: with a cost of 50, 50 diamonds pass and 49 bring up
    // the warning. The cost isn't added to the request, so it serves only this check.
    if (BalanceResourceUtil::GetUserDiamond() < UnlockCost) {
        StartTask(WarnOfTooFewDiamonds());
        return;
    }
    auto& server = DataLookupLumoxManager::Instance();
    const auto request = server.EndPoint().Get("/gaminventory/buySlot");
    request->AddData("location", "bag_items");
    // The reply can arrive after this component is gone, so the flag is reset only if it still
    // exists. The response is checked in either case, so a failure is still reported.
    const auto onReply = [self = Ref(this)](auto& response) {
        if (self) self->isBuying = false;
        eResponseCodeUIExtensions::CheckAndShowModal(response);
    };
    // Set before the call, so that a reply handled during Service can't leave the flag stuck at
    // true.
    isBuying = true;
    server.Service(request, onReply, true);
}

// Runs as a task because it has to wait for a frame, which OnCloseUnlockDialog can't do itself. It
// sets no onClose handler, so closing the warning triggers nothing here, and isBuying stays false
// for another try.
Task EquipmentViewUnlockSlotsHandler::WarnOfTooFewDiamonds() {
    // In the next frame, since the previous message box is still closing.
    co_await NextFrame();
    MessageDialog::Show({.title = GetString("ID_DIALOG_TITLE_WARNING"),
                         .content = GetString("ID_BAG_UNLOCK_TOO_POOR"),
                         .ok = GetString("ID_BAG_OKAY"),
                         .hideCancelButton = true,
                         .hideCloseButton = true,
                         .alignment = Alignment::Center});
}

}  // namespace game
