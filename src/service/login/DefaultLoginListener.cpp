/*
 * Turns the login's events into messages broadcast by name to the scene's objects. Parameters,
 * errors and the store's address travel along.
 */
#include "service/login/DefaultLoginListener.h"

#include "core/util/ObjectTrees.h"

namespace QZ::Lumox {

using Util::BroadcastMessage;

void DefaultLoginListener::OnEnumerate(const std::vector<std::shared_ptr<Authenticator>>&) {
    // The list isn't passed on; receivers learn just that the event happened.
    BroadcastMessage("OnEnumerate");
}
void DefaultLoginListener::OnYQLogin(const Value& parameter) {
    BroadcastMessage("OnYQLogin", parameter);
}
void DefaultLoginListener::OnAuthorized(Authenticator&, Account&) {
    // Neither the authenticator nor the account reaches the receivers.
    BroadcastMessage("OnAuthorized");
}
void DefaultLoginListener::OnLoggedIn() {
    BroadcastMessage("OnLoggedIn");
}
void DefaultLoginListener::OnLoginFailed(const std::string& error) {
    BroadcastMessage("OnLoginFailed", error);
}
void DefaultLoginListener::OnDisconnected(const std::string& error) {
    BroadcastMessage("OnDisconnected", error);
}
void DefaultLoginListener::OnUpdateRequired(const std::string& storeUrl) {
    BroadcastMessage("OnUpdateRequire", storeUrl);
}

}  // namespace QZ::Lumox
