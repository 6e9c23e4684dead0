#include "ui/common/messages/OfferTopUp.h"

#include "gamedata/Messages.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/InputBlockerManager.h"

namespace game {

void OfferTopUp() {
    OfferTopUp(MessageTemplateManager::HcBuyMsgId);
}

void OfferTopUp(int32_t message) {
    ShowMessage(message, {}, [](int32_t button) {
        if (button == 0) OpenTopUp();
    });
}

void OpenTopUp() {
    InputBlockerManager::Instance().Block(InputBlockReason::CORVANE_BLOCK_UI_INTERACTION, 0.5f);
    GlobalMenuManager::Instance()->Open("ChargeView");
}

}  // namespace game
