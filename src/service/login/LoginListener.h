#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <memory>
#include <string>
#include <vector>

namespace QZ::Lumox {

class Account;
class Authenticator;

/// Gets the events of a login, and the end of a session.
class LoginListener {
public:
    virtual ~LoginListener() = default;

    /// No login method remembers a player: the player must choose one of these methods.
    virtual void OnEnumerate(const std::vector<std::shared_ptr<Authenticator>>& authenticators) = 0;
    virtual void OnYQLogin(const Value& parameter) = 0;
    /// The server knows the player; now a world must be chosen.
    virtual void OnAuthorized(Authenticator& authenticator, Account& account) = 0;
    /// All managers are connected: the session begins.
    virtual void OnLoggedIn() = 0;
    virtual void OnLoginFailed(const std::string& error) = 0;
    /// The session has ended; without an error it was ended on purpose.
    virtual void OnDisconnected(const std::string& error) = 0;
    virtual void OnUpdateRequired(const std::string& storeUrl) = 0;
};

}  // namespace QZ::Lumox
