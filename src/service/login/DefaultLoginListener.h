#pragma once

#include "service/login/LoginListener.h"

namespace QZ::Lumox {

/// Forwards each event to all scene objects that have a described method of the same name.
class DefaultLoginListener : public LoginListener {
public:
    void OnEnumerate(const std::vector<std::shared_ptr<Authenticator>>& authenticators) override;
    void OnYQLogin(const Value& parameter) override;
    void OnAuthorized(Authenticator& authenticator, Account& account) override;
    void OnLoggedIn() override;
    void OnLoginFailed(const std::string& error) override;
    void OnDisconnected(const std::string& error) override;
    /// The method is called OnUpdateRequire.
    void OnUpdateRequired(const std::string& storeUrl) override;
};

}  // namespace QZ::Lumox
