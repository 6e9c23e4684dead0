#pragma once

#include "service/Response.h"
#include "service/ResponseCode.h"
#include "shell/boot/GameState.h"
#include "shell/events/LoginListenerCorvane.h"

namespace game {

/// Logs the player in: opens the screens that the login needs, and tries again after a failure.
class GameStateLogin : public GameState {
public:
    static constexpr eGameState kState = eGameState::Login;

    Task Start() override;

private:
    void OnResolveMultipleAuthenticators(const LoginListenerCorvane::Authenticators& authenticators);
    void OnResolveYQLogin(const Value& parameter);
    void OnAuthorized(QZ::Lumox::Authenticator& authenticator, QZ::Lumox::Account& account);
    void OnLogin();
    void OnLoginFailed(const std::string& error);
    bool OnApiError(QZ::Lumox::Response& response, QZ::Lumox::eResponseCode code);
    Task WaitForReady();
};

}  // namespace game
