#include "mining/account/screens/JQKeyInputController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Action.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Utf16.h"
#include "engine/frame/Clock.h"
#include "mining/MineEvents.h"
#include "mining/MineUtil.h"
#include "mining/betting/JQBallQuizDataManager.h"
#include "mining/exchange/JQExchangeManager.h"
#include "mining/market/JQMarketManager.h"
#include "shell/events/EventManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>
#include <array>
#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQKeyInputController, Input, ErrorTips, OnsureBtnClick, OnForgetPasswordBtnClick)

using enum ePasswordVerifyType;

namespace {

constexpr size_t kShortestPassword = 6;

bool IsSameOperation(const Value& one, const Value& other) {
    return std::ranges::all_of(std::array{"type", "id", "price", "count", "choose", "amount"},
                               [&](const char* name) { return Dot::Find(name, one) == Dot::Find(name, other); });
}

void FinishOperation(const Value& param) {
    switch (Dot::Enum("type", param, BuyMinerInMarket)) {
        case Exchange:
            ShowTip("ID_Message_CommitSc");
            JQExchangeManager::Instance().CountExport();
            ChargeEven::RefreshTotalSuanli()();
            break;
        case CancelExchange:
            ShowTip("ID_Message_CheckoutSc");
            EventManager::Raise(CancelExchangeEven{.C_Id = Dot::String("id", param, "")});
            break;
        case BallQuiz:
            ShowTip("ID_Message_BetSc");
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
    // The second press of a double click would hit the input that the reply has just emptied.
    constexpr double kPauseAfterReply = 0.3;
    if (GetClock().time < answeredAt + kPauseAfterReply) return;
    if (Utf16Length(Input->GetValue()) < kShortestPassword) {
        Input->SetValue("");
        return ShowTip("ID_Message_InputCRCode");
    }
    if (std::exchange(Requesting, true)) return;
    Send(Input->GetValue(), [param = mParam](bool isSuccess) { Finish(param, isSuccess); });
}

void JQKeyInputController::Send(const std::string& password, const Action<bool>& done) {
    const auto number = [this](const char* name) { return Dot::Integer(name, mParam, 0); };
    switch (type) {
        case BuyMinerInMarket: return JQMarketManager::Instance().Buy(number("id"), password, done);
        case SellMinerInMarket: return JQMarketManager::Instance().Sell(number("id"), number("price"), password, done);
        case Exchange:
            return JQExchangeManager::Instance().SendExchangeMsg(Dot::Double("count", mParam, 0), password, done);
        case CancelExchange:
            return JQExchangeManager::Instance().SendReject(Dot::String("id", mParam, ""), password, done);
        case BallQuiz:
            return JQBallQuizDataManager::Instance().SendBallBetting(number("id"), Dot::String("choose", mParam, ""),
                                                                     number("amount"), password, done);
    }
}

void JQKeyInputController::Finish(const Value& sent, bool isSuccess) {
    // The player may have closed the keypad, and opened it again for the same operation. The new keypad's request is
    // dropped as long as the equal one of the old keypad waits, so it gets the answer to that one.
    auto* pad = GlobalMenuManager::Instance()->GetMenu<JQKeyInputController>("JQKeyInputUI");
    if (pad && !(pad->IsOpen() && IsSameOperation(pad->mParam, sent))) pad = nullptr;
    const Value param = pad ? pad->mParam : sent;
    // Report a success even without a keypad, or the player would repeat the operation.
    if (isSuccess) FinishOperation(param);
    if (pad) pad->OnAnswered(isSuccess);
    if (isSuccess) CallBack(param);
}

void JQKeyInputController::OnAnswered(bool isSuccess) {
    Requesting = false;
    answeredAt = GetClock().time;
    Input->SetValue("");
    if (isSuccess) return Close();
    // A floating text names the reason, such as a wrong password.
    ErrorTips->SetText(Localizer::GetString("ID_Market_VRError"));
}

}  // namespace game
