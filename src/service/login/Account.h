#pragma once

#include "engine/base/Value.h"
#include "service/login/User.h"

#include <memory>
#include <vector>

namespace QZ::Lumox {

class Authenticator;
class LoginManager;
class UserManager;

/// A login method that belongs to an account.
struct AuthData {
    /// Null if this client doesn't support the method.
    std::shared_ptr<Lumox::Authenticator> Authenticator;
    std::string Id;
    Value Data;
};

/// A player's account on the server: a user for each world, and the login methods.
class Account {
public:
    /// From the login reply.
    Account(const Value& data, UserManager& users, const LoginManager& logins);

    int64_t AccountId = 0;
    std::vector<std::shared_ptr<User>> Users;
    std::vector<AuthData> Authenticators;

    // Replaces an entry with the same id.
    void Add(std::shared_ptr<User> user);
    void Add(AuthData data);
    void Remove(const User& user);
    void Remove(const AuthData& data);
};

}  // namespace QZ::Lumox
