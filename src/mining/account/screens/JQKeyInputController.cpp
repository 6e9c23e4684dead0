#include "mining/account/screens/JQKeyInputController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Action.h"
#include "engine/base/Describe.h"
#include "engine/base/Utf16.h"
#include "mining/MineEvents.h"
#include "mining/MineUtil.h"
#include "mining/betting/JQBallQuizDataManager.h"
#include "mining/exchange/JQExchangeManager.h"
#include "mining/market/JQMarketManager.h"
#include "shell/events/EventManager.h"

#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQKeyInputController, Input, ErrorTips, OnsureBtnClick, OnForgetPasswordBtnClick)

using enum ePasswordVerifyType;

namespace {

constexpr size_t kShortestPassword = 6;

void FinishOperation(ePasswordVerifyType type, const Value& param) {
    switch (type) {
        case Exchange:
            MineUtil::ShowTip("ID_Message_CommitSc");
            JQExchangeManager::Instance().CountExport();
            ChargeEven::RefreshTotalSuanli()();
            break;
        case CancelExchange:
            MineUtil::ShowTip("ID_Message_CheckoutSc");
            EventManager::Raise(CancelExchangeEven{.C_Id = Dot::String("id", param, "")});
            break;
        case BallQuiz:
            MineUtil::ShowTip("ID_Message_BetSc");
            MineUtil::CloseIfOpen("JQBettingInfoUI");
            break;
        default: break;
    }
}

void CallBack(const Value& param) {
    const Value callback = Dot::Find("callback", param);
    if (const ValueFunction* function = callback.AsFunction()) (*function)({});
}

}  // namespace

void JQKeyInputController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    type = Dot::Enum("type", param, BuyMinerInMarket);
    ErrorTips->SetText("");
}

void JQKeyInputController::OnsureBtnClick() {
    if (Utf16Length(Input->GetValue()) < kShortestPassword) {
        Input->SetValue("");
        return MineUtil::ShowTip("ID_Message_InputCRCode");
    }
    if (std::exchange(Requesting, true)) return;
    // Report a success even if the player has closed the keypad, or the player would repeat the operation.
    const auto onAnswered = [pad = Ref(this), operation = type, param = mParam](bool isSuccess) {
        if (isSuccess) FinishOperation(operation, param);
        if (pad) pad->OnAnswered(isSuccess);
        if (isSuccess) CallBack(param);
    };
    Send(Input->GetValue(), onAnswered);
}

void JQKeyInputController::Send(const std::string& password, const Action<bool>& done) {
    const auto number = [this](const char* name) { return Dot::Integer(name, mParam, 0); };
    switch (type) {
        case BuyMinerInMarket: return JQMarketManager::Instance().Buy(number("id"), password, done);
        case SellMinerInMarket: return JQMarketManager::Instance().Sell(number("id"), number("price"), password, done);
        case Exchange:
            return JQExchangeManager::Instance().SendExchangeMsg(Dot::Single("count", mParam, 0), password, done);
        case CancelExchange:
            return JQExchangeManager::Instance().SendReject(Dot::String("id", mParam, ""), password, done);
        case BallQuiz:
            return JQBallQuizDataManager::Instance().SendBallBetting(number("id"), Dot::String("choose", mParam, ""),
                                                                     number("amount"), password, done);
    }
}

void JQKeyInputController::OnAnswered(bool isSuccess) {
    Requesting = false;
    Input->SetValue("");
    if (isSuccess) return Close();
    ErrorTips->SetText(Localizer::GetString(type == BuyMinerInMarket ? "ID_Account_ErrorPw" : "ID_Market_VRError"));
}

}  // namespace game
