/*
 * Keeps one shared User for each id. GetUser updates that object in place, so holders of earlier
 * pointers see the new values too.
 */
#include "service/login/UserManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(UserManager)

std::shared_ptr<User> UserManager::GetUser(const Value& data) {
    if (!data.As<Table>()) return nullptr;
    const Id id(Dot::Find("uid", data));
    if (!id.Valid()) return nullptr;
    // Adds a null entry for a new id, which is filled through this reference.
    auto& user = users[id];
    if (!user) {
        Debug::Log("Created user : " + id.ToString());
        user = std::make_shared<User>(id);
    }
    user->Update(data);
    return user;
}

std::shared_ptr<User> UserManager::operator[](Id id) const {
    const auto found = users.find(id);
    return found == users.end() ? nullptr : found->second;
}

}  // namespace QZ::Lumox
