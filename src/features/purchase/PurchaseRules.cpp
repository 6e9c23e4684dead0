/*
 * Looks up gold offers, checks whether a purchase is possible, and presents the results. The two
 * checks return false after they have told the player why, so callers only need to stop.
 */
#include "features/purchase/PurchaseRules.h"

#include "core/json/Dot.h"
#include "features/purchase/GoldBuyResult.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/economy/BuyResourceTemplateManager.h"
#include "playerdata/widgets/DataLookup.h"
#include "ui/common/messages/OfferTopUp.h"

namespace game {

static constexpr int32_t kUsedUpMessage = 902075;
static constexpr int32_t kGoldReceivedMessage = 901033;

std::optional<PurchaseRules::GoldOffer> PurchaseRules::GetGoldOffer(int32_t step) {
    const auto row = BuyResourceTemplateManager::Instance().GetBuyGold(step);
    if (!row) return std::nullopt;
    // The level is widened before the multiplication: level 50 times 50,000,000 gold is
    // 2,500,000,000, which doesn't fit in 32 bits.
    return GoldOffer{row->base_gold + int64_t(BalanceResourceUtil::GetUserLevel()) * row->level_inc_gold,
                     row->price_hc};
}

bool PurchaseRules::CheckTimesLeft(int64_t remaining) {
    if (remaining < 1) OfferTopUp(kUsedUpMessage);
    return remaining >= 1;
}

bool PurchaseRules::CheckDiamonds(int64_t cost) {
    // The exact price is enough: 10 diamonds pay for a cost of 10.
    const bool canPay = BalanceResourceUtil::GetUserDiamond() >= cost;
    if (!canPay) OfferTopUp();
    return canPay;
}

void PurchaseRules::ShowGoldResults(GoldBuyResult* list) {
    for (const Value& result : DataLookup::GetLookupData<List>("buy.gold")) {
        // Entries that aren't tables get neither a list row nor a message.
        if (!result.As<Table>()) continue;
        if (list) list->AddItem(*result.As<Table>());
        ShowMessage(kGoldReceivedMessage, {{"0", QZ::Dot::Find("gain", result)}});
    }
}

}  // namespace game
