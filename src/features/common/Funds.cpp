/*
 * Compares a price with the player's balance of a currency, to decide whether a purchase may go on
 * or how its label is coloured. A balance equal to the price is enough in both functions, so
 * colour and check agree. Neither deducts anything.
 */
#include "features/common/Funds.h"

#include "engine/ui/widgets/Label.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/common/messages/OfferTopUp.h"

namespace game::Funds {

bool Check(const std::string& currency, int32_t price, bool offersGold) {
    constexpr int32_t kShortOfCurrency = 902022;
    if (BalanceResourceUtil::GetResValue(currency) >= price) return true;
    // One prompt is chosen. With offersGold false, a shortage of gold falls through to the plain
    // message, which names the currency.
    if (currency == BalanceResourceUtil::HcName) OfferTopUp();
    else if (offersGold && currency == BalanceResourceUtil::GoldName) OfferGold();
    else ShowMessage(kShortOfCurrency, {{"0", BalanceResourceUtil::GetResName(currency)}});
    return false;
}

void ShowPrice(Label& label, const std::string& currency, int32_t price) {
    label.SetText(price);
    label.SetColour(BalanceResourceUtil::GetResValue(currency) < price ? GameColorValue::Red_Color
                                                                       : GameColorValue::Write_Color);
}

}  // namespace game::Funds
