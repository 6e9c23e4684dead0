/*
 * Buys several rounds of gold in one request. SetMenuData passes the opening parameters to
 * InitData, which adds up the offers and fills the labels; a click then checks diamonds and
 * remaining purchases before it sends the count. A successful reply is reported to telemetry, its
 * results go to the gold screen below if there is one, and the batch screen closes. OnCreated has
 * to connect the reply handler before the first click, or the answer would go unnoticed here.
 */
#include "features/purchase/MultiBuyController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/purchase/GoldBuyResult.h"
#include "features/purchase/GoldBuyUI.h"
#include "features/purchase/PurchaseRules.h"
#include "playerdata/vip/VIPTemplateManager.h"
#include "shell/events/CorvaneTelemetry.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIGoldMultiBuyLogic, m_BlueNumLabel, m_GoldNumLabel, m_TimesLabel, MultiBuyBtn, OnMultiClick)
DESCRIBE_MEMBERS(MultiBuyController, m_UIGoldMultiBuyLoigc)

UIServerRequest& UIGoldMultiBuyLogic::GetRequest() const {
    return MultiBuyBtn->GetSceneObject().GetOrAdd<UIServerRequest>();
}

void UIGoldMultiBuyLogic::OnCreated() {
    GetRequest().onResponse.Add(this, &UIGoldMultiBuyLogic::OnMultiResponse);
}

// Adds up the offers from startindex on. With startindex 5 and usetimes 2 the loop visits steps 5
// and 6. A negative usetimes becomes 0, so that both totals stay 0 and the button can't be
// clicked.
void UIGoldMultiBuyLogic::InitData(int32_t startindex, int32_t usetimes) {
    m_wouldusetimes = std::max(usetimes, 0);
    PurchaseRules::GoldOffer total;
    // The counter has 64 bits because startindex plus the count can exceed the range of int32_t.
    for (int64_t step = startindex; step < int64_t(startindex) + m_wouldusetimes; ++step) {
        const auto offer = PurchaseRules::GetGoldOffer(int32_t(step));
        if (!offer) continue;
        total.gold += offer->gold;
        total.cost += offer->cost;
    }
    m_BlueCost = total.cost;
    m_BlueNumLabel->SetText(total.cost);
    m_GoldNumLabel->SetText(total.gold);
    SetResidueBuyNum(m_wouldusetimes);
    MultiBuyBtn->SetClickable(m_wouldusetimes > 0);
}

void UIGoldMultiBuyLogic::SetResidueBuyNum(int32_t continuousNum) {
    m_TimesLabel->SetText(Localizer::Format("ID_GOLD_BUY_MULTI_TITLE", continuousNum));
}

void UIGoldMultiBuyLogic::OnMultiClick() {
    if (!PurchaseRules::CheckDiamonds(m_BlueCost)) return;
    if (!PurchaseRules::CheckTimesLeft(VIPTemplateManager::Instance().GetResidueNum(VIPPrivilegeKey::BuyGoldTimes)))
        return;
    // Telemetry reports this copy, so another InitData before the reply can't change the reported
    // price.
    blueCostCache = m_BlueCost;
    GetRequest().SendWith({m_wouldusetimes});
}

void UIGoldMultiBuyLogic::OnMultiResponse(const Lumox::Response& response) {
    if (!eResponseCodeUIExtensions::CheckAndShowModal(response) || !response.hashtable())
        return Debug::Log("GoldBuy: Faild");
    // The screen below sells gold, too.
    IgnoreSecondTap();
    CorvaneTelemetry::PostBuy("GoldMultiBuy", 1, double(blueCostCache));
    const GoldBuyUI* goldScreen = GoldBuyUI::Instance();
    PurchaseRules::ShowGoldResults(goldScreen ? goldScreen->m_GoldBuyResult.Get() : nullptr);
    if (auto* screen = GetSceneObject().GetInParents<UIController>()) screen->Close();
}

void MultiBuyController::SetMenuData(const Value& param) {
    // Without "listTimes" the batch is empty, which disables the button.
    m_UIGoldMultiBuyLoigc->InitData(Dot::Integer("usedTimes", param, 1), Dot::Integer("listTimes", param, 0));
}

Task MultiBuyController::OnRemoveFromStack() {
    DestroySelf();
    co_return;
}

}  // namespace game
