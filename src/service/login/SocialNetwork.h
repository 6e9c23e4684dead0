#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Value.h"

#include <string>

namespace QZ::Lumox {

/// What the FacebookAuthenticator needs of the hub's manager for the social network.
class SocialNetwork {
public:
    virtual ~SocialNetwork() = default;

    /// Answers with an error, or whether the network can be used.
    virtual void InitializeSDK(const Value& options, const Action<std::string, bool>& callback) = 0;
    /// Answers with the error, "" on success.
    virtual void Login(const List& scope, const Action<std::string>& callback) = 0;
    virtual void Logout() = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual std::string AccessToken() const = 0;
};

}  // namespace QZ::Lumox
