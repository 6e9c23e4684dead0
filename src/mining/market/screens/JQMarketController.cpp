/*
 * Shows the other players' offers and lets the player buy one or change the sort order. Opening
 * the screen requests the offers and registers listeners. A data update and a newly selected order
 * both end in SetSortType, which sorts the shelf and refills the scroll view. A purchase fetches
 * the offer again, then checks the cash and the account, and asks for confirmation before the
 * password step.
 */
#include "mining/market/screens/JQMarketController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "mining/account/TradePassword.h"
#include "mining/market/JQMarketManager.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQMarketDynamicCellController, view, m_BG, OnIconClick, OnBuyClick)
DESCRIBE_MEMBERS(JQMarketScroll)
DESCRIBE_MEMBERS(JQMarketController, m_SortTypeLabel, m_ScrollView, emptyHint, OnRuleBtnClick, OnSortButtonClick,
                 OnSellButtonClick)
DESCRIBE_MEMBERS(JQMarketSortController, m_Toggles, OnSort)

void JQMarketDynamicCellController::Fill(const MarketOffer& offer) {
    // A copy, because updates change the shared offer in place. A click thus uses the id and price
    // that the cell was filled with.
    m_ItemData = *offer;
    view->Show(*offer);
    m_BG->SetSpriteName(DataIndex % 2 == 1 ? "Ty_Mail_Di2" : "Ty_Mail_Di3");
}

void JQMarketDynamicCellController::OnIconClick() {
    // The list of miners to sell opens the same dialog with a whole miner as the parameter, so the
    // dialog has to handle both forms.
    GlobalMenuManager::Instance()->Open("JQMarketMinerInfoView",
                                        Table{{"minerId", m_ItemData.id}, {"buyPrice", m_ItemData.price}});
}

/// The cell may show another offer by now.
static void OfferToBuy(const JQMarketCellData& offer) {
    // Compares with the price just fetched, not with the one shown in the cell.
    if (BalanceResourceUtil::GetUserCash() < offer.price) return ShowTip("ID_Recharge_MoneyLack");
    if (!TradePassword::CheckAccount()) return;
    AskToConfirm(Localizer::Format("ID_Message_BuyMinerTip1", offer.price),
                 [id = offer.id] { TradePassword::AskToBuy(id, [] { ShowTip("ID_Recharge_ChargeSc"); }); });
}

void JQMarketDynamicCellController::OnBuyClick() {
    JQMarketManager::Instance().FetchOffer(m_ItemData.id, {this, &OfferToBuy});
}

Task JQMarketController::OnAddToStack() {
    JQMarketManager::Instance().GetInfo();
    // Registered before the wait below, so that an update arriving in the meantime reaches the
    // screen.
    GameDataLumoxManager::Instance().RegisterListener(JQMarketShelf::kDataId,
                                                      {this, &JQMarketController::OnDataListener});
    EventManager::AddListener(this, &JQMarketController::OnSortEventListener);
    co_await Super::OnAddToStack();
    EventManager::Raise(JQMainMenuInitEvent{});
}

void JQMarketController::SetSortType(JQMarketSortType rule) {
    // Kept for OnDataListener, which sorts again by the player's last choice.
    _SortTypeEnum = rule;
    m_SortTypeLabel->SetText(Localizer::GetString("ID_Market_CurSortRule") + GetSortName(rule) + "[-]");
    // A reference, so this reorders the shelf's own list. A server update replaces that list in
    // the server's order, which is why every update must sort again.
    auto& offers = JQMarketManager::Instance().OtherShelf->List;
    SortOffers(offers, rule);
    m_ScrollView->SetDataItems(offers);
    emptyHint->SetActive(offers.empty());
}

void JQMarketController::OnSortButtonClick() {
    GlobalMenuManager::Instance()->Open("JQMarketSortView", static_cast<int32_t>(_SortTypeEnum));
}

void JQMarketController::OnSellButtonClick() {
    GlobalMenuManager::Instance()->Open("JQMarketSellMinerView");
}

void JQMarketSortController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    // Without a parameter this is 0, the order by time.
    const int32_t current = Dot::Integer("", param, 0);
    for (int32_t i = 0; i < std::ssize(m_Toggles); ++i) m_Toggles[i]->SetValue(i == current, false);
}

void JQMarketSortController::OnSort(JQMarketSortType rule) {
    // JQMarketController listens to this event and does the sorting. The dialog never touches the
    // offers.
    EventManager::Raise(JQMarketSortEvent{.type = rule});
    Close();
}

}  // namespace game
