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
    /// The session has ended; gets the error that caused it, or "".
    QZ::Action<std::string> LogoffEvent;
    /// More than one authenticator can log the player in.
    QZ::Action<Authenticators> ResolveMultipleAuthenticatorsEvent;
    QZ::Action<Value> ResolveYQLoginEvent;
    QZ::Action<QZ::Lumox::Authenticator&, QZ::Lumox::Account&> AuthorizedEvent;
    /// The client must be updated; gets the store's address.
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
