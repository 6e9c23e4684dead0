#pragma once

#include "engine/base/Value.h"
#include "service/login/User.h"

#include <memory>
#include <vector>

namespace QZ::Lumox {

class Authenticator;
class LoginManager;
class UserManager;

/// A way to log in that the server knows of an account.
struct AuthData {
    /// None when this client can't log in that way.
    std::shared_ptr<Lumox::Authenticator> Authenticator;
    std::string Id;
    Value Data;
};

/// What a player has on the server: one user for each world, and the ways to log in.
class Account {
public:
    /// From the login reply.
    Account(const Value& data, UserManager& users, const LoginManager& logins);

    int64_t AccountId = 0;
    std::vector<std::shared_ptr<User>> Users;
    std::vector<AuthData> Authenticators;

    // What has the same id is replaced.
    void Add(std::shared_ptr<User> user);
    void Add(AuthData data);
    void Remove(const User& user);
    void Remove(const AuthData& data);
};

}  // namespace QZ::Lumox
