#pragma once

#include "service/login/Authenticator.h"

namespace QZ::Lumox {

class SocialNetwork;

/// Login with an account of the social network. No login screen offers it yet, and it supplies no credentials.
class FacebookAuthenticator : public Authenticator {
public:
    std::string Name() const override { return "facebook"; }
    bool IsLoggedIn() const override;
    int32_t Quailty() const override { return 2; }

    void Init(const Value& initData, const Action<std::string, bool>& callback) override;
    void Authenticate(bool silent, const Action<std::string, Value>& callback) override;
    void Logout() override;

    Table GetCredentials() const;

private:
    /// The permissions to ask for.
    List scope;
    /// The hub's; null when it has none.
    SocialNetwork* manager = nullptr;
};

}  // namespace QZ::Lumox
