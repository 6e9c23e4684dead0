/*
 * Turns the login service's callbacks into events for the client. A single authenticator logs in
 * at once; otherwise subscribers get the list, which may also be empty. On login, disconnection
 * and a required update the base listener runs first, so subscribers react after its handling.
 */
#include "shell/events/LoginListenerCorvane.h"

#include "service/login/LoginManager.h"

namespace game {

using namespace QZ::Lumox;

void LoginListenerCorvane::OnEnumerate(const Authenticators& authenticators) {
    if (authenticators.size() == 1) LoginManager::Instance().Login(*authenticators.front());
    else ResolveMultipleAuthenticatorsEvent(authenticators);
}

void LoginListenerCorvane::OnLoggedIn() {
    DefaultLoginListener::OnLoggedIn();
    LoginEvent();
}

void LoginListenerCorvane::OnDisconnected(const std::string& error) {
    DefaultLoginListener::OnDisconnected(error);
    LogoffEvent(error);
}

void LoginListenerCorvane::OnUpdateRequired(const std::string& storeUrl) {
    DefaultLoginListener::OnUpdateRequired(storeUrl);
    UpdateEvent(storeUrl);
}

}  // namespace game
