#pragma once

#include "service/Manager.h"
#include "service/login/User.h"

#include <map>
#include <memory>

namespace QZ::Lumox {

/// All users that appeared in the server's replies, each as one shared object.
class UserManager : public Manager {
    MANAGER(UserManager, Manager)
public:
    /// The user of the table's "uid", made when it is new and brought up to date from the table; none without an id.
    std::shared_ptr<User> GetUser(const Value& data);
    /// Null for an unknown user.
    std::shared_ptr<User> operator[](Id id) const;

private:
    std::map<Id, std::shared_ptr<User>> users;
};

}  // namespace QZ::Lumox
