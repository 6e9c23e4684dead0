/*
 * Checks an SMS code as soon as its sixth digit is entered, without a button. Codes for the trade
 * password are checked through JQSettingManager, those for a login password reset through
 * UIAccountController. On both paths the accepted code is kept in JQSettingManager, and
 * AskForPassword leads on to the next screen. The countdown is redrawn in OnFrame, so after a
 * resend it is enough to call BeginCodeWindow.
 */
#include "mining/account/screens/JQInputVerificationCodeController.h"

#include "account/UIAccountController.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "mining/account/JQSettingManager.h"
#include "mining/screens/MineScreen.h"
#include "ui/common/messages/Notices.h"

#include <optional>
#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQInputVerificationCodeController, Input, NumberLabelArray, ErrorTips, TargetPhoneLabel,
                 CountdownLabel, OtherTipsLabel, ReSendBtn, OnNumberInputChange, OnReSendBtnClick)

constexpr size_t kCodeLength = 6;

// Any other result, or none at all, gives an empty text. An empty text is therefore no sign of
// success, and VerifyTradeCode tests the result itself.
static std::string DescribeRefusal(const std::optional<std::string>& result) {
    if (result == JQSettingManager::ID_RCODE_ERR) return Localizer::GetString("ID_VFCode_ErrorCode");
    if (result == JQSettingManager::ID_RCODE_MAX_TRIES) return Localizer::GetString("ID_VFCode_ErrorMuchTimes");
    if (result == JQSettingManager::ID_RCODE_TIMEOUT) return Localizer::GetString("ID_VFCode_TimeoutCode");
    return "";
}

void JQInputVerificationCodeController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    TargetPhoneLabel->SetText(Localizer::Format("ID_VFCode_SendStatus", BalanceResourceUtil::GetUserPhone()));
    Input->SetValue("");
    ErrorTips->SetText("");
    ShowCountdown();
}

void JQInputVerificationCodeController::OnFocus() {
    Super::OnFocus();
    Input->SetSelected(true);
}

// With 42 seconds left, the three labels are shown and the button is hidden; at 0 it is the other
// way round.
void JQInputVerificationCodeController::ShowCountdown() {
    const int32_t seconds = Time::After(CodeExpireTime(type));
    CountdownLabel->SetText(Localizer::Format("ID_VFCode_RestTime", seconds));
    for (const Ref<Label>& label : {TargetPhoneLabel, CountdownLabel, OtherTipsLabel}) SetShown(label, seconds > 0);
    SetShown(ReSendBtn, seconds == 0);
}

void JQInputVerificationCodeController::OnNumberInputChange() {
    // A leading minus makes the whole input count as empty. The input "12" fills the first two
    // labels and blanks the others, so digits that were deleted disappear, too.
    const std::string code = Input->GetValue().starts_with('-') ? "" : Input->GetValue();
    for (size_t i = 0; i < NumberLabelArray.size(); ++i)
        NumberLabelArray[i]->SetText(i < code.size() ? code.substr(i, 1) : "");
    if (code.size() != kCodeLength) return;
    if (IsForTradePassword()) VerifyTradeCode(code);
    else if (type == eSecuritySettingType::ResetLoginPassword) VerifyLoginCode(code);
}

void JQInputVerificationCodeController::VerifyTradeCode(const std::string& code) {
    // The flag stays set until the reply, so a change of the input in the meantime can't send a
    // second request.
    if (std::exchange(IsVerifying, true)) return;
    const auto onChecked = [this, code](const std::optional<std::string>& result) {
        IsVerifying = false;
        Input->SetValue("");
        ErrorTips->SetText(DescribeRefusal(result));
        // Only an empty string means that the code was accepted. A result without a value is
        // unequal to it, so a failed request stops here as well.
        if (result != "") return;
        JQSettingManager::Instance().TransactionVerificationCode = code;
        AskForPassword();
    };
    JQSettingManager::Instance().ModifyTradePassword("rcode", code, "", "", {this, onChecked});
}

void JQInputVerificationCodeController::VerifyLoginCode(const std::string& code) {
    // The server accepts each code only once, so the client checks it when the player opens this screen again.
    const std::string& accepted = JQSettingManager::Instance().LoginVerificationCode;
    // The stored code is empty until the server has accepted one, and an empty string can't equal
    // a code of six digits.
    if (code == accepted) return AskForPassword();
    if (!accepted.empty()) return ShowTip("ID_VFCode_ErrorCode");

    const auto onChecked = [screen = Ref(this), code](bool isAccepted) {
        // Stored even if the screen is gone: the server wouldn't accept the same code again, so
        // the player could not continue later.
        if (isAccepted) JQSettingManager::Instance().LoginVerificationCode = code;
        if (screen) screen->OnLoginCodeChecked(isAccepted);
    };
    UIAccountController::ForgetpasswordVerify(BalanceResourceUtil::GetUserPhone(), code, onChecked, false);
}

void JQInputVerificationCodeController::OnLoginCodeChecked(bool isAccepted) {
    Input->SetValue("");
    if (isAccepted) AskForPassword();
    else ErrorTips->SetText(Localizer::GetString("ID_VFCode_ErrorCode"));
}

void JQInputVerificationCodeController::AskForPassword() {
    Close();
    OpenFor("JQInputPasswordUI", type);
}

void JQInputVerificationCodeController::OnReSendBtnClick() {
    if (type == eSecuritySettingType::ResetLoginPassword) {
        const auto onSent = [type = type](const std::string& message) {
            if (message == "OK") BeginCodeWindow(type);
        };
        return UIAccountController::Forgetpassword(BalanceResourceUtil::GetUserPhone(), onSent, true);
    }
    // The order of the two conditions matters: the flag may be set only for a trade password,
    // because only the reply below clears it. That happens for every result, so a failed resend
    // can be repeated.
    if (!IsForTradePassword() || std::exchange(IsReSendReqeusting, true)) return;
    const auto onSent = [screen = Ref(this), type = type](const std::optional<std::string>& result) {
        if (screen) screen->IsReSendReqeusting = false;
        if (result == JQSettingManager::ID_CREATE || result == JQSettingManager::ID_MODIFY) BeginCodeWindow(type);
    };
    JQSettingManager::Instance().ModifyTradePassword("init", "", "", "", onSent);
}

}  // namespace game
