/*
 * Lists the miners that can be put on sale and opens the dialogs for their details or their price.
 * A touch on a filled cell shows its buttons and hides those of the cell remembered in
 * _ChooseItem, which the cells share. Both buttons hand the cell's copy of the miner to the next
 * dialog.
 */
#include "mining/market/screens/JQMarketChooseSellMinerController.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Task.h"
#include "mining/market/JQMarketManager.h"
#include "mining/miners/JQMinerDataManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

DESCRIBE_MEMBERS(JQMarketChooseSellMinerDynamicCellController, m_Base, m_Click, OnItemClick, OnInfoButtonClick,
                 OnSellButtonClick)
DESCRIBE_MEMBERS(JQMarketChooseSellMinerRowController, cellCtrls)
DESCRIBE_MEMBERS(JQMarketChooseSellMinerScroll)
DESCRIBE_MEMBERS(JQMarketChooseSellMinerController, m_ScrollView)

/// The cell whose buttons were shown last.
static Global<Ref<JQMarketChooseSellMinerDynamicCellController>> _ChooseItem;

void JQMarketChooseSellMinerDynamicCellController::Fill(const JQMinerData& miner) {
    // Must compare before the copy below. A refill with the same miner keeps the buttons open,
    // while another miner closes them.
    if (miner.MinerId != m_ItemData.MinerId) OnBlockClick();
    m_ItemData = miner;
    m_Base->SetBaseData(miner);
}

void JQMarketChooseSellMinerDynamicCellController::Clean() {
    m_ItemData = {};
    m_Base->SetBaseData(std::nullopt);
    OnBlockClick();
}

void JQMarketChooseSellMinerDynamicCellController::OnItemClick() {
    // An id of 0 means an empty cell. A second touch closes the buttons again.
    if (m_ItemData.MinerId == 0 || m_Click->IsActive()) return OnBlockClick();
    // The remembered cell may be this one, so hiding has to come before showing.
    if (*_ChooseItem) (*_ChooseItem)->OnBlockClick();
    *_ChooseItem = this;
    m_Click->SetActive(true);
}

void JQMarketChooseSellMinerDynamicCellController::OnInfoButtonClick() {
    GlobalMenuManager::Instance()->Open("JQMarketMinerInfoView", Value::Of(m_ItemData));
    OnBlockClick();
}

void JQMarketChooseSellMinerDynamicCellController::OnSellButtonClick() {
    // The early return leaves the buttons open.
    if (!JQMarketManager::Instance().HasFreeSlot()) return ShowTip("ID_Message_MinerMax");
    GlobalMenuManager::Instance()->Open("JQMarketSellMinerSettiingView", Value::Of(m_ItemData));
    OnBlockClick();
}

void JQMarketChooseSellMinerController::OnFocus() {
    Super::OnFocus();
    m_ScrollView->SetItemDatas(JQMinerDataManager::Instance().GetNoWorkedMinerIdList());
}

}  // namespace game
