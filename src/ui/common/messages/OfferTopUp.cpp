/*
 * Asks for confirmation with a message and opens the matching view only on a yes; OpenTopUp goes
 * there without the question, and both ways pass through OpenGuarded.
 */
#include "ui/common/messages/OfferTopUp.h"

#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/OpenGuarded.h"

namespace game {

void OfferTopUp() {
    OfferTopUp(MessageTemplateManager::HcBuyMsgId);
}

void OfferTopUp(int32_t message) {
    AskToConfirm(message, {}, OpenTopUp);
}

void OpenTopUp() {
    OpenGuarded("ChargeView");
}

void OfferGold() {
    AskToConfirm(MessageTemplateManager::GoldBuyMsgId, {}, [] { OpenGuarded("GoldNormalBuy"); });
}

}  // namespace game
