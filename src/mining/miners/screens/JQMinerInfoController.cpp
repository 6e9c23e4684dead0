/*
 * Shows a single miner, either from a record passed as the parameter or fetched from the market by
 * its id. SetMenuData tells the two apart, and both end in Show, which fills the labels and keeps
 * the miner for OnBuyClick. A purchase first fetches the offer, then checks cash and account, asks
 * for confirmation and finally leaves the rest to TradePassword.
 */
#include "mining/miners/screens/JQMinerInfoController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "mining/MineUtil.h"
#include "mining/account/TradePassword.h"
#include "mining/market/JQMarketManager.h"
#include "mining/miners/JQMinerDataManager.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQMinerInfoController, sheet, details, GoldDiggLabel, RecordWeakLabel, BuyBtn, m_BuyPriceLabel,
                 SureBtn, OnBuyClick, OnSureClick)

namespace {

// From 10000 a day on, the text counts in units of 10000. At 0.1 gold per second, 8640 is shown as
// it is; at 0.25, 21600 becomes 2. Gold from gear isn't included.
std::string DescribeDailyGold(const JQMinerData& miner) {
    constexpr float kMyriad = 10000;
    const float gold = miner.MinerPower.Gold * MineUtil::kSecondsPerDay;
    if (gold < kMyriad) return Localizer::Format("ID_Miner_DataPreDay", FormatFixed(gold, 0));
    return Localizer::Format("ID_Message_PreDayIncome", FormatFixed(gold / kMyriad, 0));
}

}  // namespace

void JQMinerInfoController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    const auto* own = param.As<JQMinerData>();
    SetShown(BuyBtn, !own);
    SetShown(SureBtn, own != nullptr);
    if (own) return Show(*own);

    // Until the reply arrives, a press on "Buy" must not act on the miner shown before.
    m_MinerData.reset();
    details->SetActive(false);
    m_BuyPriceLabel->SetText(Dot::Integer("buyPrice", param, 0));
    JQMarketManager::Instance().GetMinerInfoById(Dot::Integer("minerId", param, 0),
                                                 {this, &JQMinerInfoController::OnMinerFetched});
}

void JQMinerInfoController::OnMinerFetched(const Value& result) {
    // If the reply has no miner, the details stay hidden and OnBuyClick has nothing to buy.
    if (const Value& entry = Dot::Find("minerInfo", result)) Show(JQMinerDataManager::ParseMinerData(entry));
}

void JQMinerInfoController::Show(const JQMinerData& miner) {
    m_MinerData = miner;
    details->SetActive(true);
    sheet->Show(miner);
    GoldDiggLabel->SetText(DescribeDailyGold(miner));
    const auto days = miner.PaybackDays();
    RecordWeakLabel->SetText(days ? Localizer::Format("ID_Miner_PaybackDays", *days)
                                  : Localizer::GetString("ID_Message_Longtime"));
}

void JQMinerInfoController::OnBuyClick() {
    if (!m_MinerData) return Debug::LogError("OnBuyClick:m_MinerData == null");
    JQMarketManager::Instance().FetchOffer(m_MinerData->MinerId, {this, &JQMinerInfoController::OfferToBuy});
}

void JQMinerInfoController::OfferToBuy(const JQMarketCellData& offer) {
    // The offer's price replaces the one passed to the screen, so the label, the check and the
    // question agree.
    m_BuyPriceLabel->SetText(offer.price);
    // Miners are paid for in cash, here as in the list of offers.
    if (BalanceResourceUtil::GetUserCash() < offer.price) return ShowTip("ID_Recharge_MoneyLack");
    if (!TradePassword::CheckAccount()) return;
    // The id is copied because the player answers later, when the reference to the offer may no
    // longer be valid.
    AskToConfirm(Localizer::Format("ID_Message_BuyMinerTip", offer.price),
                 [id = offer.id] { TradePassword::AskToBuy(id, [] { ShowTip("ID_Recharge_ChargeSc"); }); });
}

}  // namespace game
