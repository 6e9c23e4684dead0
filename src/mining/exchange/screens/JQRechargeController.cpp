/*
 * Shows two lists of packs: gold, which is bought with the player's cash, and cash, for which the
 * player is sent to the customer service. The cash packs are fixed in the code, while the gold
 * offers are read from the player's data once the fetch request has succeeded. Whether a pack
 * carries a store offer decides how its cell shows the price and what a press does. A gold
 * purchase goes from the cell to OnBuyGoldBtn, which keeps the offer, then through the
 * confirmation to the buy request, and OnRefresh reports the outcome.
 */
#include "mining/exchange/screens/JQRechargeController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "mining/CustomerService.h"
#include "mining/MineUtil.h"
#include "mining/account/JQSettingManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <vector>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQRechargeDynamicCellController, content, m_Num, m_Price, m_Sprite, OnPackClick)
DESCRIBE_MEMBERS(JQRechargeRowController, cellCtrls)
DESCRIBE_MEMBERS(JQRechargeScroll)
DESCRIBE_MEMBERS(JQRechargeController, m_PaperMoneyScroll, m_GoldScroll, fetchRequest, m_BuyRequest, whatsappBtn,
                 BuyView, TipLabel, TipLabel2, OnBuySureBtnClick, CloseBuyView, OnRechangeBtnClick, OnClickLineBtn,
                 OnClickwhatsappBtn, OnClickAddBtn)

namespace {

constexpr int32_t kCashPerBaht = 12;

std::vector<JQRechargeCellData> PaperMoneyDataList() {
    return {
        {69, 27600, "Goods_Kuanggong_1"},   {219, 87600, "Goods_Kuanggong_2"}, {390, 156000, "Goods_Kuanggong_3"},
        {300, 300000, "Goods_Kuanggong_4"}, {3, 1200, "Goods_Bill_1", true},   {6000, 120000, "Goods_Bill_6", true},
    };
}

// Both limits belong to the lower sprite: 10000 still gives Goods_Gold_1 and 50000 still gives
// Goods_Gold_2.
const char* GetGoldSprite(int32_t amount) {
    if (amount <= 10000) return "Goods_Gold_1";
    return amount <= 50000 ? "Goods_Gold_2" : "Goods_Gold_3";
}

}  // namespace

void JQRechargeDynamicCellController::Fill(const JQRechargeCellData& pack) {
    m_ItemData = pack;
    content->SetActive(true);
    if (pack.spriteName.empty()) return Debug::LogError("物品配错了");
    m_Sprite->SetSpriteName(pack.spriteName);
    SetShown(m_Num, pack.show);
    m_Num->SetText(pack.num);
    // A pack without an offer gets a price in baht from its amount: 27600 / 12 gives 2300 ฿. The
    // division is between integers, so a remainder would be dropped.
    m_Price->SetText(pack.Data ? Localizer::Format("ID_Recharge_CashPrice", pack.Data->cost)
                               : ToText(pack.num / kCashPerBaht) + " ฿");
}

void JQRechargeDynamicCellController::OnPackClick() {
    // OnBuyGoldBtn reads the offer without a check, so packs that have none must stop here.
    if (!m_ItemData.Data) return ShowTip("ID_Recharge_ContactCS");
    GetSceneObject().GetInParents<JQRechargeController>()->OnBuyGoldBtn(m_ItemData);
}

Task JQRechargeController::OnAddToStack() {
    whatsappBtn->SetActive(MineUtil::GetConfig("whatsAppSwitch") == 1);
    // The handlers are set before the request goes out, so that the reply finds them.
    fetchRequest->onResponse = {this, &JQRechargeController::OnRequireReturn};
    m_BuyRequest->onResponse = {this, &JQRechargeController::OnRefresh};
    fetchRequest->SendRequest();
    m_PaperMoneyScroll->SetItemDatas(PaperMoneyDataList());
    co_await Super::OnAddToStack();
    EventManager::Raise(JQMainMenuInitEvent{});
}

void JQRechargeController::OnRequireReturn(Lumox::Response& response) {
    if (!response.sucessful) return Debug::Log("GoldBuy: failed");
    std::vector<JQRechargeCellData> packs;
    // The response only tells whether the fetch worked; the offers come from the player's data.
    for (const StoreItemData& offer : StoreItemData::ParseList(MineUtil::Read<Value>("userShops.hm_gold"), "hm_gold"))
        packs.push_back({static_cast<float>(offer.cost), offer.num, GetGoldSprite(offer.num), true, offer});
    m_GoldScroll->SetItemDatas(packs);
}

void JQRechargeController::OnBuyGoldBtn(const JQRechargeCellData& pack) {
    if (BalanceResourceUtil::GetUserCash() < pack.Data->cost) return ShowTip("ID_Recharge_MoneyLack");
    currentData = pack.Data;
    TipLabel->SetText(Localizer::Format("ID_Recharge_IsCost", pack.Data->cost));
    TipLabel2->SetText(Localizer::Format("ID_Recharge_Buy", pack.num));
    BuyView->Open();
}

void JQRechargeController::OnBuySureBtnClick() {
    if (!currentData) return;
    // This must come before CloseBuyView, which clears the offer. A second press then finds no
    // offer and sends nothing.
    m_BuyRequest->SendWith({currentData->store_type, currentData->buy_id, currentData->cost});
    CloseBuyView();
}

void JQRechargeController::CloseBuyView() {
    currentData.reset();
    BuyView->Close();
}

void JQRechargeController::OnRefresh(Lumox::Response& response) {
    if (response.sucessful) ShowTip("ID_Recharge_ChargeSc");
    else eResponseCodeUIExtensions::CheckAndShowModal(response);
}

// Without a bound card, the player is asked to bind one before writing to the customer service.
void JQRechargeController::OnRechangeBtnClick() {
    if (JQSettingManager::WalletAddress().empty()) GlobalMenuManager::Instance()->Open("JQAskBindUI");
    else CustomerService::OpenMail();
}

void JQRechargeController::OnClickLineBtn() {
    CustomerService::OpenChatLink("lineRechargeConfig", "lineRechargeLink");
}

void JQRechargeController::OnClickwhatsappBtn() {
    CustomerService::OpenChatLink("whatsAppRechargeConfig", "whatsAppLink");
}

void JQRechargeController::OnClickAddBtn() {
    CustomerService::OpenChatLink("AddConfig", "otherRechargeLink");
}

}  // namespace game
