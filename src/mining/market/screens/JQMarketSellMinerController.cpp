/*
 * Shows the player's own offers as a row of slots, where the player can cancel an offer or go on
 * to choose a miner for a free slot. A listener on the player's shelf rebuilds the slots, with
 * null for a free one. Between updates, the filled cells count down by themselves in each frame.
 */
#include "mining/market/screens/JQMarketSellMinerController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/frame/Task.h"
#include "mining/MineUtil.h"
#include "mining/market/JQMarketManager.h"
#include "mining/market/JQMarketShelf.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>
#include <vector>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQMarketSellMinerDynamicCellController, m_Empty, m_OnSale, m_UnShelve, m_TimeUp, view,
                 m_RemainTimeLabel, OnConfirmButtonClick, OnPutAwayButtonClick)
DESCRIBE_MEMBERS(JQMarketSellMinerScroll)
DESCRIBE_MEMBERS(JQMarketSellMinerController, m_PositionNumLabel, m_ScrollView)

void JQMarketSellMinerDynamicCellController::Refresh(const MarketOffer& offer) {
    m_ItemData = offer;
    m_Empty->SetActive(!offer);
    m_OnSale->SetActive(offer != nullptr);
    if (offer) view->Show(*offer);
    RefreshTime();
}

void JQMarketSellMinerDynamicCellController::RefreshTime() {
    // OnFrame also runs for free slots, which have no offer to count down.
    if (!m_ItemData) return;
    const double saleSeconds = MineUtil::Truncate(MineUtil::GetConfig("talentMarketExpireTime"));
    // With a sale time of 7200 seconds, an offer that began at 1000 has 3600 left at 4600. At 8200
    // it has 0 left and counts as expired.
    const int32_t left = MineUtil::Truncate(m_ItemData->time + saleSeconds - Time::Now());
    m_UnShelve->SetActive(left > 0);
    m_TimeUp->SetActive(left <= 0);
    // The hours don't wrap at a day: 90000 seconds give 25:00:00.
    m_RemainTimeLabel->SetText(
        Format("{0:D2}:{1:D2}:{2:D2}", left / MineUtil::kSecondsPerHour, left / 60 % 60, left % 60));
}

void JQMarketSellMinerDynamicCellController::OnConfirmButtonClick() {
    if (!m_ItemData) return;
    // Takes the id now, since the cell may show another offer when the player confirms.
    AskToConfirm("ID_Message_IsOffShelf", [id = m_ItemData->id] { JQMarketManager::Instance().SoldOut(id); });
}

void JQMarketSellMinerDynamicCellController::OnPutAwayButtonClick() {
    if (!JQMarketManager::Instance().HasFreeSlot()) return ShowTip("ID_Message_MinerMax");
    GlobalMenuManager::Instance()->Open("JQMarketChooseSellMinerView");
}

Task JQMarketSellMinerController::OnAddToStack() {
    GameDataLumoxManager::Instance().RegisterListener(JQMarketSelfShelf::kDataId,
                                                      {this, [this](auto&, auto&) { UpdateUI(); }});
    co_await Super::OnAddToStack();
}

void JQMarketSellMinerController::UpdateUI() {
    // A copy, because the nulls added below must not get into the shelf: HasFreeSlot counts its
    // entries, and Find reads through each pointer.
    std::vector<MarketOffer> slots = JQMarketManager::Instance().SelfShelf->List;
    m_PositionNumLabel->SetText(Localizer::Format("ID_Market_SellSite", slots.size(), JQMarketManager::kSaleSlots));
    // Two offers give two filled and three free slots. The maximum keeps a longer list from being
    // cut. The label above needs the size from before this step.
    slots.resize(std::max(slots.size(), JQMarketManager::kSaleSlots));
    m_ScrollView->SetDataItems(std::move(slots));
}

}  // namespace game
