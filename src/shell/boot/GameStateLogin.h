#pragma once

#include "service/Response.h"
#include "service/ResponseCode.h"
#include "shell/boot/GameState.h"
#include "shell/events/LoginListenerCorvane.h"

namespace game {

/// Takes the player into the game: opens the screens that the login asks for, and tries again when it fails.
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

    /// Runs for a few frames after the player was told why the login fails. The failure that follows then needs no
    /// dialog. The late error of a login that was given up is followed by none, and mustn't hide the next one.
    TaskHandle toldError;
};

}  // namespace game
