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

/// How long a code counts as live, and so how long the player waits before asking for another.
inline constexpr int kCodeSeconds = 60;
/// Filled in where no number is remembered.
inline constexpr char kHomeAreaCode[] = "66";

/// Shows a text, or the text of an id, as floating text.
void ShowAccountTip(const std::string& text);

bool IsPasswordLongEnough(std::string_view password);
/// Clears the label if the password is long enough, and says so there if not.
bool CheckPasswordLength(std::string_view password, Label& errorLabel);
/// Checks a new password and its repetition; the first fault goes to the label.
bool CheckNewPassword(std::string_view password, std::string_view repeated, Label& errorLabel);

/// The two steps that registration and reset share, each with its own requests.
void RequestCode(eRegisterOrForgetAccount mode, const std::string& phone, const QZ::Action<>& onSent);
void VerifyCode(eRegisterOrForgetAccount mode, const std::string& phone, const std::string& code,
                const QZ::Action<bool>& callback);

/// The accounts that a drop-down offers: the last ten, newest first.
std::vector<QZ::Lumox::YQAuthenticator::UserInfo> GetRecentAccounts();

}  // namespace game
