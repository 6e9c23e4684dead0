#include "features/inventory/equipment/EquipmentViewUnlockSlotsHandler.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/tree/DataLookupLumoxManager.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"
#include "service/EndPoint.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/common/messages/Notices.h"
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
    if (interaction.InteractionType != InteractionTypeValue::CLICK || !slot.Locked()) return;
    DataLookupsCache::Instance().CacheData(DefaultDataID(), ItemsList->CurrentPageID());
    OpenUnlockSlotsPopup();
}

void EquipmentViewUnlockSlotsHandler::OpenUnlockSlotsPopup() {
    // The slot stays locked until the reply arrives, and the player would pay again.
    if (isBuying) return;
    MessageDialog::Ask({.title = GetString("ID_BAG_UNLOCK_TITLE"),
                        .content = GetString("ID_BAG_UNLOCK_TEXT"),
                        .ok = GetString("ID_BAG_UNLOCK")},
                       {this, &EquipmentViewUnlockSlotsHandler::BuySlot});
}

void EquipmentViewUnlockSlotsHandler::BuySlot() {
    if (BalanceResourceUtil::GetUserDiamond() < UnlockCost) {
        StartTask(WarnOfTooFewDiamonds());
        return;
    }
    auto& server = DataLookupLumoxManager::Instance();
    const auto request = server.EndPoint().Get("/gaminventory/buySlot");
    request->AddData("location", "bag_items");
    const auto onReply = [self = Ref(this)](auto& response) {
        if (self) self->isBuying = false;
        eResponseCodeUIExtensions::CheckAndShowModal(response);
    };
    isBuying = true;
    server.Service(request, onReply, true);
}

Task EquipmentViewUnlockSlotsHandler::WarnOfTooFewDiamonds() {
    // In the next frame, since the previous message box is still closing.
    co_await NextFrame();
    ShowAlert("ID_BAG_UNLOCK_TOO_POOR", {}, "ID_DIALOG_TITLE_WARNING");
}

}  // namespace game
