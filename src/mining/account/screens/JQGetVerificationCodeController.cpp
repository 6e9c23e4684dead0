/*
 * Decides whether a new SMS is needed before the player can enter a code. As long as the wait for
 * an earlier code lasts, OnSureBtnClick leads straight to the entry screen. Otherwise it requests
 * an SMS, and goes on only when the reply confirms it. BeginCodeWindow then starts the wait, whose
 * end is read through CodeExpireTime.
 */
#include "mining/account/screens/JQGetVerificationCodeController.h"

#include "account/UIAccountController.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "mining/account/JQSettingManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQGetVerificationCodeController, PhoneLabel, TipsLabel, OnSureBtnClick, OnCancelButtonClick)

using enum eSecuritySettingType;

constexpr char kEntryView[] = "JQInputVerificationCodeUI";

void JQGetVerificationCodeController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    PhoneLabel->SetText(BalanceResourceUtil::GetUserPhone());
    if (type == ModifyLoginPassword) return;
    // The number in the key is one higher than the type: a type with the value 2 would take
    // ID_Verification_Reason3.
    TipsLabel->SetText(Localizer::GetString("ID_Verification_Reason" + ToText(static_cast<int>(type) + 1)));
}

void JQGetVerificationCodeController::OnSureBtnClick() {
    const bool hasCode = Time::Now() < CodeExpireTime(type);
    if (IsForTradePassword()) {
        if (hasCode) return EnterTradeCode(JQSettingManager::TransactionPasswordHasSetting());
        // ResetTransactionPassword needs an SMS, too: nobody could enter a code that was never sent. The wait must
        // begin even if the screen is closed before the reply, or the next visit would send another SMS.
        const auto onSent = [screen = Ref(this), type = type](const std::optional<std::string>& result) {
            // A result without a value equals neither of these, so a failed request starts no wait
            // and the player can press the button again.
            if (result != JQSettingManager::ID_CREATE && result != JQSettingManager::ID_MODIFY) return;
            BeginCodeWindow(type);
            if (screen) screen->EnterTradeCode(result == JQSettingManager::ID_MODIFY);
        };
        JQSettingManager::Instance().ModifyTradePassword("init", "", "", "", onSent);
    } else if (type == ResetLoginPassword) {
        if (hasCode) return OpenFor(kEntryView, type);
        const auto onSent = [screen = Ref(this), type = type](const std::string& message) {
            // The Chinese text says that the code was sent, so it counts like "OK". The comparison
            // is exact: with any other message the player stays on this screen and no wait begins.
            if (message != "OK" && message != "验证码已发送，请注意查收") return;
            BeginCodeWindow(type);
            if (screen) screen->EnterLoginCode();
        };
        UIAccountController::Forgetpassword(BalanceResourceUtil::GetUserPhone(), onSent, false);
    }
}

void JQGetVerificationCodeController::EnterLoginCode() {
    OpenFor(kEntryView, type);
    Close();
}

// Whether the account has a password decides between modifying and setting one, even if the screen
// was opened for the other of the two. A reset stays a reset.
void JQGetVerificationCodeController::EnterTradeCode(bool hasPassword) {
    const eSecuritySettingType byAccount = hasPassword ? ModifyTransactionPassword : SettingTransactionPassword;
    OpenFor(kEntryView, type == ResetTransactionPassword ? type : byAccount);
    Close();
}

}  // namespace game
