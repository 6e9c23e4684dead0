/*
 * Takes a price for the chosen miner and passes it on for sale if it is high enough and the
 * account check succeeds. SetMenuData has to run first, as it stores the miner and the lowest
 * price that OnSellButtonClick compares with. A rejected price leaves the dialog open, and the
 * callback given to AskToSell closes it.
 */
#include "mining/market/screens/JQMarketSellMinerSettingController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "mining/MineUtil.h"
#include "mining/account/TradePassword.h"
#include "ui/common/messages/Notices.h"

#include <cmath>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQMarketSellMinerSettingController, view, m_MinimalPriceLabel, m_Input, OnSellButtonClick)

static std::string GetTitleName(int32_t title) {
    constexpr int32_t kHighestTitle = 5;
    if (title >= 1 && title <= kHighestTitle) return Localizer::GetString("ID_Miners_TitleUp_Name_" + ToText(title));
    Debug::LogError("没得到数据！");
    return "";
}

static int32_t GetLowestPrice(const JQMinerData& miner) {
    // At a rating of 1.2, a miner bought for 100 gives about 120.000005, which becomes 120 and not
    // 121. One bought for 99 gives 118.8, which still goes up to 119.
    const double price = double{MineUtil::GetConfig("DorinMarketToCashRating", 1)} * miner.BuyPrice;
    // A float like 1.2 is slightly more than that, so the plain product would be rounded up to the next whole number.
    return MineUtil::Truncate(std::ceil(std::round(price * 1000) / 1000));
}

void JQMarketSellMinerSettingController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    // With any other parameter, the stored miner stays as it was.
    if (const auto* given = param.As<JQMinerData>()) m_SellMinerData = *given;
    const JQMinerData& miner = m_SellMinerData;
    view->Show(
        {.level = miner.Level, .name = GetTitleName(miner.Title), .price = miner.BuyPrice, .grade = miner.Title});
    // Must follow Show, which has just written the default ability of 0.
    view->m_AbilityLabel->SetText(ToText(miner.TotalSuanli()));
    Price = GetLowestPrice(miner);
    m_MinimalPriceLabel->SetText(DescribeLowestPrice());
}

std::string JQMarketSellMinerSettingController::DescribeLowestPrice() const {
    return Localizer::GetString("ID_Message_PriceTip1") + ToText(Price);
}

void JQMarketSellMinerSettingController::OnSellButtonClick() {
    if (m_Input->GetValue().empty()) return ShowTip("ID_Message_SetPrice");
    // Text that can't be parsed counts as 0 and fails the next check. That check also applies when
    // the lowest price is 0.
    const int32_t asked = ParseInt32(m_Input->GetValue()).value_or(0);
    if (asked < 1) return ShowTip("ID_Message_PriceTip2");
    if (asked < Price) return ShowTip(DescribeLowestPrice());
    if (!TradePassword::CheckAccount()) return;

    const auto onListed = [this] {
        ShowTip("ID_Message_ConsignSc");
        Close();
    };
    TradePassword::AskToSell(m_SellMinerData.MinerId, asked, {this, onListed});
}

}  // namespace game
