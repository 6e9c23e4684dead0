#pragma once

#include "service/login/Authenticator.h"

#include <string_view>
#include <vector>

namespace QZ::Lumox {

/// An account at the game's publisher: a phone number and a password. The game's own screens ask for them, and talk to
/// the publisher.
class YQAuthenticator : public Authenticator {
public:
    struct UserInfo {
        std::string areaCode;
        std::string phone;
        std::string password;
    };
    /// The screens call this when the player has logged in: with area code, phone number, open id, access token and
    /// password. They get it as the parameter "callback".
    using Completion = Action<std::string, std::string, std::string, std::string, std::string>;

    /// The accounts that were used on this device, the oldest first.
    static std::vector<UserInfo>& UserInfoList();
    /// The phone number of the player; empty for a guest.
    static std::string& UserPhone();
    static std::string& UserAreaCode();

    /// Remembers an account as the last one that was used; without a password it must be typed in again.
    static void SaveAccountData(const std::string& areaCode, const std::string& phone, const std::string& password);
    /// For a logout: the player must type the password in again. Does nothing for a guest.
    static void ForgetPassword();
    /// The password of the last used account.
    static std::string SavedPassword();

    std::string Name() const override { return "tavorin"; }
    bool IsLoggedIn() const override { return loggedIn; }
    int32_t Quailty() const override { return 2; }

    void Init(const Value& initData, const Action<std::string, bool>& callback) override;
    void Authenticate(bool silent, const Action<std::string, Value>& callback) override;
    void Logout() override {}

private:
    void Complete(const UserInfo& user, const std::string& openId, const std::string& accessToken,
                  const Action<std::string, Value>& callback);

    bool loggedIn = false;
};

}  // namespace QZ::Lumox
