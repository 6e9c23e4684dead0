#include "mining/miners/screens/JQMinerInfoController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/BalanceResourceUtil.h"
#include "mining/MineLinks.h"
#include "mining/MineUtil.h"
#include "mining/market/JQMarketShelf.h"
#include "mining/miners/JQMinerDataManager.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQMinerInfoController, sheet, details, GoldDiggLabel, RecordWeakLabel, BuyBtn, m_BuyPriceLabel, SureBtn,
                 OnBuyClick, OnSureClick)

namespace {

constexpr int32_t kBuyMinerInMarket = 0;
constexpr int32_t kSettingTransactionPassword = 0;

std::string DescribeDailyGold(const JQMinerData& miner) {
    constexpr float kMyriad = 10000;
    const float gold = miner.MinerPower.Gold * MineUtil::kSecondsPerDay;
    if (gold < kMyriad) return Localizer::Format("ID_Miner_DataPreDay", FormatFixed(gold, 0));
    return Localizer::Format("ID_Message_PreDayIncome", FormatFixed(gold / kMyriad, 0));
}

void Confirm(const std::string& question, const Action<>& onYes) {
    MessageTemplateManager::ShowMessage(eMessageUIType::MessageDialogue_2, question, [onYes](int32_t button) {
        if (button == 0) onYes();
    });
}

void OnBought(int32_t minerId) {
    auto& data = GameDataLumoxManager::Instance();
    if (auto* shelf = data.Find<JQMarketShelf>(JQMarketShelf::kDataId)) {
        shelf->Remove(minerId);
        data.SetDirty(JQMarketShelf::kDataId);
    }
    MineUtil::ShowTip("ID_Recharge_ChargeSc");
}

}  // namespace

void JQMinerInfoController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    const auto* own = param.As<JQMinerData>();
    SetShown(BuyBtn, !own);
    SetShown(SureBtn, own != nullptr);
    if (own) return Show(*own);

    m_MinerData.reset();
    details->SetActive(false);
    price = Dot::Integer("buyPrice", param, 0);
    m_BuyPriceLabel->SetText(price);
    GetMineLinks().fetchMarketMiner(Dot::Integer("minerId", param, 0), {this, &JQMinerInfoController::OnMinerFetched});
}

void JQMinerInfoController::OnMinerFetched(const Value& result) {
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
    if (BalanceResourceUtil::GetUserDorin() < price) return MineUtil::ShowTip("ID_Message_LackUSDT");
    if (BalanceResourceUtil::GetUserPhone().empty()) return MineUtil::ShowTip("ID_System_TempLimit");
    if (GetMineLinks().hasTradePassword())
        return Confirm(Localizer::Format("ID_Message_BuyMinerTip", price), {this, &JQMinerInfoController::AskForPassword});
    Confirm("ID_System_SetPwTip",
            [] { GlobalMenuManager::Instance()->Open("JQGetVerificationCodeUI", kSettingTransactionPassword); });
}

void JQMinerInfoController::AskForPassword() {
    const int32_t id = m_MinerData->MinerId;
    const ValueFunction bought = [id](const std::vector<Value>&) {
        OnBought(id);
        return Value();
    };
    GlobalMenuManager::Instance()->Open("JQKeyInputUI", Table{{"type", kBuyMinerInMarket}, {"id", id}, {"callback", bought}});
}

}  // namespace game
