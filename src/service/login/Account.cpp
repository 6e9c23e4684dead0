/*
 * Builds an account from the login reply and edits its two lists by id. Users come from the
 * UserManager and login methods from the LoginManager by name, while Put gives both Add methods
 * their replace-or-append rule.
 */
#include "service/login/Account.h"

#include "core/json/Dot.h"
#include "service/login/LoginManager.h"
#include "service/login/UserManager.h"

#include <algorithm>

namespace QZ::Lumox {

/// Replaces the item with the same id, or adds the new one.
template <class T, class GetId>
static void Put(std::vector<T>& items, T item, const GetId& getId) {
    const auto old = std::ranges::find(items, std::invoke(getId, item), getId);
    // A replaced entry keeps its place: adding another user 7 to [7, 8] gives [new 7, 8].
    if (old == items.end()) items.push_back(std::move(item));
    else *old = std::move(item);
}

static Id IdOf(const std::shared_ptr<User>& user) {
    return user->Id;
}

Account::Account(const Value& data, UserManager& users, const LoginManager& logins)
    : AccountId(Dot::Long("naid", data, 0)) {
    for (const Value& entry : Dot::Array("users", data)) {
        // Entries that are no tables, or that yield no user, are skipped without failing the
        // login.
        if (auto user = entry.As<Table>() ? users.GetUser(entry) : nullptr) Users.push_back(std::move(user));
    }
    for (const auto& [name, record] : Dot::Object("auth", data)) {
        Authenticators.push_back(
            {logins.GetAuthenticator(name), Dot::String("id", record, ""), Dot::Find("data", record)});
    }
}

void Account::Add(std::shared_ptr<User> user) {
    Put(Users, std::move(user), IdOf);
}
void Account::Add(AuthData data) {
    Put(Authenticators, std::move(data), &AuthData::Id);
}
void Account::Remove(const User& user) {
    std::erase_if(Users, [&](const auto& other) { return other->Id == user.Id; });
}
void Account::Remove(const AuthData& data) {
    // The id is copied because data may be an element of this very list, which erase_if overwrites
    // as it moves entries.
    std::erase_if(Authenticators, [id = data.Id](const AuthData& other) { return other.Id == id; });
}

}  // namespace QZ::Lumox
