/*
 * Holds the password checks and the code requests that account panels share. The checks write
 * their result into the caller's label. RequestCode and VerifyCode choose the request by mode, so
 * callers follow the same steps for registration and reset.
 */
#include "account/phone/PhoneRules.h"

#include "account/UIAccountController.h"
#include "content/texts/Localizer.h"
#include "engine/ui/widgets/Label.h"
#include "shell/util/objects/GameUtils.h"

#include <algorithm>

namespace game {

using namespace QZ;

bool IsPasswordLongEnough(std::string_view password) {
    // Compares the display width, not the number of bytes: 5 is refused and 6 passes.
    return GameUtils::GetStringWidth(password) > 5;
}

bool CheckPasswordLength(std::string_view password, Label& errorLabel) {
    const bool isLongEnough = IsPasswordLongEnough(password);
    errorLabel.SetText(isLongEnough ? "" : Localizer::GetString("ID_Account_Tip4"));
    return isLongEnough;
}

bool CheckNewPassword(std::string_view password, std::string_view repeated, Label& errorLabel) {
    const auto refuse = [&](const char* textId) {
        errorLabel.SetText(Localizer::GetString(textId));
        return false;
    };
    // Missing input is reported before a mismatch. The length comes last, and that check also
    // clears an old error when the password passes.
    if (password.empty()) return refuse("ID_Account_Tip3");
    if (repeated.empty()) return refuse("ID_Account_ConfirmPw");
    if (password != repeated) return refuse("ID_Account_DiffPw");
    return CheckPasswordLength(password, errorLabel);
}

void RequestCode(eRegisterOrForgetAccount mode, const std::string& phone, const Action<>& onSent) {
    const bool isRegistering = mode == eRegisterOrForgetAccount::Register;
    const auto onAnswer = [=](const std::string& answer) {
        // Success is an empty answer for registration but "OK" for a reset. With other answers
        // onSent isn't called, so the caller's countdown doesn't start.
        if (answer == (isRegistering ? "" : "OK")) onSent();
    };
    if (isRegistering) UIAccountController::RegByPhone(phone, onAnswer);
    else UIAccountController::Forgetpassword(phone, onAnswer, true);
}

void VerifyCode(eRegisterOrForgetAccount mode, const std::string& phone, const std::string& code,
                const Action<bool>& callback) {
    if (mode == eRegisterOrForgetAccount::Register) UIAccountController::SMSVerify(phone, code, callback);
    else UIAccountController::ForgetpasswordVerify(phone, code, callback, true);
}

std::vector<Lumox::YQAuthenticator::UserInfo> GetRecentAccounts() {
    constexpr ptrdiff_t kMostEntries = 10;
    const auto& all = Lumox::YQAuthenticator::UserInfoList();
    // Reads the stored list from its end. Twelve accounts give the last ten, three give three, and
    // an empty list gives an empty result.
    return {all.rbegin(), all.rbegin() + std::min(std::ssize(all), kMostEntries)};
}

}  // namespace game
