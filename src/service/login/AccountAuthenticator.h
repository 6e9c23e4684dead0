#pragma once

#include "service/login/Authenticator.h"

namespace QZ::Lumox {

/// Login with a user name and password of the game's own. The server doesn't offer it, so it always refuses.
class AccountAuthenticator : public Authenticator {
public:
    std::string Name() const override { return "account"; }
    bool IsLoggedIn() const override { return false; }
    int32_t Quailty() const override { return 2; }

    void Init(const Value&, const Action<std::string, bool>& callback) override { callback("", false); }
    void Authenticate(bool, const Action<std::string, Value>& callback) override { callback("Not support", {}); }
    void Logout() override {}
    void OnSubmit(const std::string& /*accountId*/) {}
};

}  // namespace QZ::Lumox
