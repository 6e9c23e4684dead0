/*
 * Supplies a LoginConfig with its defaults; the login methods are given as functions, so that no
 * authenticator exists before SetUpAuthenticators calls its maker, and this file alone has to
 * include the concrete classes.
 */
#include "service/login/LoginConfig.h"

#include "service/login/AccountAuthenticator.h"
#include "service/login/DefaultLoginListener.h"
#include "service/login/DeviceAuthenticator.h"
#include "service/login/GameCenterAuthenticator.h"
#include "service/login/YQAuthenticator.h"

namespace QZ::Lumox {

template <class T>
static std::shared_ptr<Authenticator> Make() {
    return std::make_shared<T>();
}

std::shared_ptr<LoginListener> LoginConfig::DefaultListener() {
    return std::make_shared<DefaultLoginListener>();
}

decltype(LoginConfig::Authenticators) LoginConfig::DefaultAuthenticators() {
    return {Make<DeviceAuthenticator>, Make<AccountAuthenticator>, Make<GameCenterAuthenticator>,
            Make<YQAuthenticator>};
}

}  // namespace QZ::Lumox
