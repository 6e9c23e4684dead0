#pragma once

#include "service/Manager.h"
#include "service/login/User.h"

#include <map>
#include <memory>

namespace QZ::Lumox {

/// All users that the server has ever told of, each as one object that everybody shares.
class UserManager : public Manager {
    MANAGER(UserManager, Manager)
public:
    /// The user of the table's "uid", made when it is new and brought up to date from the table; none without an id.
    std::shared_ptr<User> GetUser(const Value& data);
    /// None when nobody has told of this user.
    std::shared_ptr<User> operator[](Id id) const;

private:
    std::map<Id, std::shared_ptr<User>> users;
};

}  // namespace QZ::Lumox
