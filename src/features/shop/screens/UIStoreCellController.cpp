/*
 * Draws one shop item in a list cell and, on a tap, opens the buy dialog for it.
 */
#include "features/shop/screens/UIStoreCellController.h"

#include "engine/base/Describe.h"
#include "features/common/Funds.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

DESCRIBE_MEMBERS(UIStoreCellController, m_BuyBtn, m_Item, nameLabel, m_Cost_Label, m_Cost_Sprite, m_SellOut_Sprite,
                 OnCellClick)
DESCRIBE_MEMBERS(UIStoreRowController, cellCtrls)
DESCRIBE_MEMBERS(UIStoreGridScroll)

void UIStoreCellController::Fill(const StoreItemData& good) {
    // Kept because a later tap needs the item.
    Data = good;
    // Clean hides the whole cell, so a refill must show it again.
    m_BuyBtn->SetActive(true);
    m_Item->SetItemData({good.type, good.id, static_cast<double>(good.num)});
    // The name is read from m_Item, so SetItemData must come first.
    nameLabel->SetText(m_Item->m_ItemName);
    Funds::ShowPrice(*m_Cost_Label, good.cost_id, good.cost);
    m_Cost_Sprite->SetSpriteName(BalanceResourceUtil::GetResSpriteName(good.cost_id));
    m_Cost_Label->GetSceneObject().SetActive(!good.sell_out);
    m_Cost_Sprite->GetSceneObject().SetActive(!good.sell_out);
    m_SellOut_Sprite->SetActive(good.sell_out);
}

void UIStoreCellController::OnCellClick() {
    // A sold-out item stays in the list without its price, but taps on it do nothing.
    if (!Data.sell_out) GlobalMenuManager::Instance()->Open("ZVStoreBuyUI", Value::Of(Data));
}

}  // namespace game
