/*
 * Guards the operations that need the trade password and hands them to the keypad "JQKeyInputUI".
 * The checks return at once: after a false, the player has already been told what is missing, and
 * the caller must stop. The AskTo functions send nothing themselves. They pack the operation into
 * a table, whose keys JQKeyInputController reads back when it builds the request.
 */
#include "mining/account/TradePassword.h"

#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "mining/account/JQSettingManager.h"
#include "mining/account/screens/SecurityScreen.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <vector>

namespace game::TradePassword {

using namespace QZ;

namespace {

// A new key in param must also be added to the keypad's IsSameOperation, or two operations that
// differ only in that key would count as the same one.
void OpenPad(ePasswordVerifyType type, Table param, const Action<>& onDone = {}) {
    const ValueFunction callback = [onDone](const std::vector<Value>&) {
        onDone();
        return Value();
    };
    param.Set("type", static_cast<int32_t>(type));
    param.Set("callback", callback);
    GlobalMenuManager::Instance()->Open("JQKeyInputUI", param);
}

}  // namespace

bool CheckPhone(const std::string& tipId) {
    if (!BalanceResourceUtil::GetUserPhone().empty()) return true;
    ShowTip(tipId);
    return false;
}

// The result is false even if the player accepts, because the password doesn't exist yet: onSetUp
// runs as soon as the set-up screen has been opened.
bool CheckPassword(const Action<>& onSetUp) {
    if (JQSettingManager::TransactionPasswordHasSetting()) return true;
    AskToConfirm("ID_System_SetPwTip", [onSetUp] {
        OpenSetUp();
        onSetUp();
    });
    return false;
}

// The phone comes first, since setting a password needs an SMS code. Without a phone, the question
// about the password isn't asked.
bool CheckAccount(const Action<>& onSetUp) {
    return CheckPhone() && CheckPassword(onSetUp);
}

void OpenSetUp() {
    SecurityScreen::OpenFor("JQGetVerificationCodeUI", eSecuritySettingType::SettingTransactionPassword);
}

void AskToBuy(int32_t minerId, const Action<>& onBought) {
    OpenPad(ePasswordVerifyType::BuyMinerInMarket, {{"id", minerId}}, onBought);
}

void AskToSell(int32_t minerId, int32_t price, const Action<>& onListed) {
    OpenPad(ePasswordVerifyType::SellMinerInMarket, {{"id", minerId}, {"price", price}}, onListed);
}

void AskToExport(const std::string& amount) {
    OpenPad(ePasswordVerifyType::Exchange, {{"count", amount}});
}

void AskToCancelExport(const std::string& orderId) {
    OpenPad(ePasswordVerifyType::CancelExchange, {{"id", orderId}});
}

void AskToBet(int32_t matchId, const std::string& side, int32_t amount) {
    OpenPad(ePasswordVerifyType::BallQuiz, {{"id", matchId}, {"choose", side}, {"amount", amount}});
}

}  // namespace game::TradePassword
