#pragma once

#include "service/Manager.h"
#include "service/login/SocialNetwork.h"

#include <string>

namespace QZ::Lumox {

/// The social network as the login sees it. This client doesn't contain the network's library, so logging in always
/// fails with an error.
class FacebookManager : public Manager, public SocialNetwork {
    MANAGER(FacebookManager, Manager)
public:
    void InitializeSDK(const Value& options, const Action<std::string, bool>& callback) override;
    void Login(const List& scope, const Action<std::string>& callback) override;
    void Logout() override {}
    bool IsLoggedIn() const override { return false; }
    std::string AccessToken() const override { return ""; }

    /// True if the player has granted all of these permissions.
    bool HasPermissions(const List& scope) const { return scope.Empty(); }
    void GetProfile(const Action<std::string, Value>& callback) { callback("Not support", {}); }
    /// Calls back with true if the page was shared.
    void Share(const std::string& url, const std::string& title, const std::string& description,
               const std::string& photo, const Action<bool>& callback);
};

}  // namespace QZ::Lumox
