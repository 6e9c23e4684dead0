/*
 * Shows the price and yield of the next gold purchase and buys it, or opens the batch screen for
 * several. Changes to the looked-up count of used purchases run UpdateUI, which sets the price and
 * limits that both click handlers rely on. A successful reply goes to telemetry and the result
 * list; the labels follow with the next lookup update.
 */
#include "features/purchase/UIGoldBuyLogic.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "features/purchase/GoldBuyResult.h"
#include "features/purchase/PurchaseRules.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/vip/VIPTemplateManager.h"
#include "render/atlas/DynamicUISprite.h"
#include "shell/events/CorvaneTelemetry.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIGoldBuyLogic, m_ServerRequest, m_GoldGetNumLabel, m_GoldIcon, m_BlueCostNumLabel, m_TimesLabel,
                 m_GoldBuyResult, m_ConcatTimes, OnOnceClick, OnMultiClick)

void UIGoldBuyLogic::OnCreated() {
    m_ServerRequest->onResponse.Add(this, &UIGoldBuyLogic::OnOneResponse);
}

void UIGoldBuyLogic::OnLookupUpdate(const std::string& dataID, const Value& value) {
    if (!dataID.empty() && value) UpdateUI();
}

void UIGoldBuyLogic::UpdateUI() {
    // The cap keeps m_UsedTimes + 1 below from overflowing.
    m_UsedTimes = std::min(GetDefaultLookupData<int32_t>(), INT32_MAX - 1);
    const auto found = PurchaseRules::GetGoldOffer(m_UsedTimes + 1);
    if (!found) Debug::LogError("Gold Buy Excel has error for usetimes={0}", m_UsedTimes + 1);
    // Without a row, gold and cost are both 0.
    const auto offer = found.value_or(PurchaseRules::GoldOffer());
    m_BlueCost = offer.cost;
    m_AllTimes = VIPTemplateManager::Instance().GetTotalNum(VIPPrivilegeKey::BuyGoldTimes);

    m_GoldGetNumLabel->SetText(offer.gold);
    m_GoldIcon->SetSpriteName(BalanceResourceUtil::GetResIcon(BalanceResourceUtil::GoldName));
    m_BlueCostNumLabel->SetText(offer.cost);
    m_TimesLabel->SetText(Localizer::Format("ID_HC_BUY_GOLD_TITLE", GetRemaining(), m_AllTimes));
}

void UIGoldBuyLogic::OnOnceClick() {
    // The limit comes first: a player with no purchases left and too few diamonds sees only the
    // message about the limit.
    if (!PurchaseRules::CheckTimesLeft(GetRemaining())) return;
    if (!PurchaseRules::CheckDiamonds(m_BlueCost)) return;
    // UpdateUI can set m_BlueCost to the next price before the reply is handled, so telemetry
    // needs the price at the time of the click.
    blueCostCache = m_BlueCost;
    m_ServerRequest->SendRequest();
}

void UIGoldBuyLogic::OnMultiClick() {
    if (!PurchaseRules::CheckTimesLeft(GetRemaining())) return;
    // At least 1, because the check above has passed. With 4 of 6 purchases used, 5 is cut to 2,
    // and the batch starts at purchase 5. Diamonds aren't checked here, as the batch screen checks
    // the total itself.
    const auto batch = int32_t(std::min<int64_t>(m_ConcatTimes, GetRemaining()));
    GlobalMenuManager::Instance()->Open("GoldMultiBuy", Table{{"usedTimes", m_UsedTimes + 1}, {"listTimes", batch}});
}

void UIGoldBuyLogic::OnOneResponse(const Lumox::Response& response) {
    if (!eResponseCodeUIExtensions::CheckAndShowModal(response) || !response.hashtable())
        return Debug::Log("GoldBuy: failed");
    // The next purchase costs more.
    IgnoreSecondTap();
    Debug::Log("GoldBuy: {0}", response.result);
    CorvaneTelemetry::PostBuy("GoldBuy", 1, double(blueCostCache));
    PurchaseRules::ShowGoldResults(m_GoldBuyResult.Get());
}

}  // namespace game
