/*
 * Shows the next vigor purchase and makes it, after a question if the player already has plenty.
 * UpdateUI reads the used count and stores the price, the amount and the limit; the click, the
 * purchase and the reply all work with these stored values. After a successful reply the handler
 * calls UpdateUI itself, since this component doesn't listen to a data path.
 */
#include "features/purchase/UIVigorBuyLogic.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "features/purchase/PurchaseRules.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/economy/BuyResourceTemplateManager.h"
#include "playerdata/vip/VIPTemplateManager.h"
#include "shell/events/CorvaneTelemetry.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIVigorBuyLogic, m_ServerRequest, m_VigorGetNumLabel, m_BlueCostNumLabel, m_TimesLabel, m_MaxVigor,
                 OnOnceClick)

static constexpr int32_t kVigorIsHighMessage = 902137;
static constexpr int32_t kVigorReceivedMessage = 902108;

void UIVigorBuyLogic::OnCreated() {
    m_ServerRequest->onResponse.Add(this, &UIVigorBuyLogic::OnOneResponse);
}

void UIVigorBuyLogic::UpdateUI() {
    // If the player data has no count, the previous one stays. The cap leaves room for the + 1
    // below.
    m_UsedTimes =
        std::min(Dot::Integer("limit_state.buy_limit.vigor.current", GetPlayerData(), m_UsedTimes), INT32_MAX - 1);
    const auto offer = BuyResourceTemplateManager::Instance().GetBuyVigor(m_UsedTimes + 1);
    if (!offer) Debug::LogError("The table of vigor prices lacks purchase {0}; it is shown as free", m_UsedTimes + 1);
    vigorGetCache = offer ? offer->vigor : 0;
    m_BlueCost = offer ? offer->price_hc : 0;
    m_AllTimes = VIPTemplateManager::Instance().GetTotalNum(VIPPrivilegeKey::BuyVigorTimes);

    m_VigorGetNumLabel->SetText(vigorGetCache);
    m_BlueCostNumLabel->SetText(m_BlueCost);
    m_TimesLabel->SetText(Localizer::Format("ID_HC_BUY_VIGOR_TITLE", GetRemaining(), m_AllTimes));
}

void UIVigorBuyLogic::OnOnceClick() {
    // m_MaxVigor itself already counts as high: with the default, 998 buys at once and 999 asks
    // first.
    if (BalanceResourceUtil::GetUserVigor() < m_MaxVigor) return BuyOne();
    AskToConfirm(kVigorIsHighMessage, {}, {this, &UIVigorBuyLogic::BuyOne});
}

// Runs straight from the click or after the confirmation. The checks are here rather than in
// OnOnceClick, so that they use the values at the moment of buying, even if the question stayed
// open for a while.
void UIVigorBuyLogic::BuyOne() {
    if (!PurchaseRules::CheckTimesLeft(GetRemaining())) return;
    if (!PurchaseRules::CheckDiamonds(m_BlueCost)) return;
    blueCostCache = m_BlueCost;
    m_ServerRequest->SendRequest();
}

void UIVigorBuyLogic::OnOneResponse(const Lumox::Response& response) {
    if (!eResponseCodeUIExtensions::CheckAndShowModal(response)) return Debug::Log("VigorBuy: failed");
    // The next purchase costs more.
    IgnoreSecondTap();
    CorvaneTelemetry::PostBuy("VigorBuy", 1, blueCostCache);
    // Must come before UpdateUI, which overwrites vigorGetCache with the amount of the next
    // purchase.
    ShowMessage(kVigorReceivedMessage, {{"0", vigorGetCache}});
    UpdateUI();
}

}  // namespace game
