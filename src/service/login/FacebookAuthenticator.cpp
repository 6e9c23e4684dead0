/*
 * Passes the login on to the hub's SocialNetwork manager. Init looks it up and must come first;
 * without a manager, the method reports itself unusable and later calls do nothing.
 */
#include "service/login/FacebookAuthenticator.h"

#include "core/json/Dot.h"
#include "service/Hub.h"
#include "service/login/SocialNetwork.h"

namespace QZ::Lumox {

void FacebookAuthenticator::Init(const Value& initData, const Action<std::string, bool>& callback) {
    scope = Dot::Array("scope", initData);
    manager = Hub::Instance().GetManager<SocialNetwork>();
    if (manager) manager->InitializeSDK(initData, callback);
    else callback("", false);
}

void FacebookAuthenticator::Authenticate(bool silent, const Action<std::string, Value>& callback) {
    if (silent || !manager) return callback("", {});
    // The callback is copied, as the answer may come after this method returns. Success gives an
    // empty error and no data.
    manager->Login(scope, [callback](const std::string& error) { callback(error, {}); });
}

bool FacebookAuthenticator::IsLoggedIn() const {
    return manager && manager->IsLoggedIn();
}

void FacebookAuthenticator::Logout() {
    if (manager) manager->Logout();
}

Table FacebookAuthenticator::GetCredentials() const {
    return {{"access_token", manager ? manager->AccessToken() : ""}};
}

}  // namespace QZ::Lumox
