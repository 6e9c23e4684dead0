#pragma once

#include "core/runtime/Action.h"
#include "service/login/YQAuthenticator.h"

#include <string>
#include <vector>

namespace engine {
class Label;
}

namespace game {

enum class eRegisterOrForgetAccount { Register, Forget };

/// The lifetime of a code, and so the wait before another code can be requested.
inline constexpr int kCodeSeconds = 60;
/// The default if there is no recent account.
inline constexpr char kHomeAreaCode[] = "66";

bool IsPasswordLongEnough(std::string_view password);
/// Shows an error in the label if the password is too short, otherwise clears the label.
bool CheckPasswordLength(std::string_view password, Label& errorLabel);
/// Checks a new password and its repetition. Shows the first error in the label.
bool CheckNewPassword(std::string_view password, std::string_view repeated, Label& errorLabel);

/// The steps that registration and password reset have in common. Each mode uses its own requests.
void RequestCode(eRegisterOrForgetAccount mode, const std::string& phone, const QZ::Action<>& onSent);
void VerifyCode(eRegisterOrForgetAccount mode, const std::string& phone, const std::string& code,
                const QZ::Action<bool>& callback);

/// The last ten accounts for drop-down lists, newest first.
std::vector<QZ::Lumox::YQAuthenticator::UserInfo> GetRecentAccounts();

}  // namespace game
