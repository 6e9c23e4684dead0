#pragma once

#include "core/runtime/Action.h"
#include "service/login/DefaultLoginListener.h"

namespace game {

/// Raises the events of logins and sessions for the whole client.
class LoginListenerCorvane : public QZ::Lumox::DefaultLoginListener {
public:
    using Authenticators = std::vector<std::shared_ptr<QZ::Lumox::Authenticator>>;

    QZ::Action<> LoginEvent;
    QZ::Action<std::string> LoginFailedEvent;
    /// With the error that has ended the session, or "".
    QZ::Action<std::string> LogoffEvent;
    /// There is more than one way to log in.
    QZ::Action<Authenticators> ResolveMultipleAuthenticatorsEvent;
    QZ::Action<Value> ResolveYQLoginEvent;
    QZ::Action<QZ::Lumox::Authenticator&, QZ::Lumox::Account&> AuthorizedEvent;
    /// With the address of the store.
    QZ::Action<std::string> UpdateEvent;

    void OnEnumerate(const Authenticators& authenticators) override;
    void OnYQLogin(const Value& parameter) override { ResolveYQLoginEvent(parameter); }
    void OnAuthorized(QZ::Lumox::Authenticator& authenticator, QZ::Lumox::Account& account) override {
        AuthorizedEvent(authenticator, account);
    }
    void OnLoggedIn() override;
    void OnLoginFailed(const std::string& error) override { LoginFailedEvent(error); }
    void OnDisconnected(const std::string& error) override;
    void OnUpdateRequired(const std::string& storeUrl) override;
};

}  // namespace game
