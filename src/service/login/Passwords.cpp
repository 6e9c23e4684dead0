#include "service/login/Passwords.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/Global.h"
#include "engine/device/Keyring.h"

namespace QZ::Lumox {

constexpr auto kName = "passwords";

Passwords& Passwords::Instance() {
    static Global<Passwords> passwords;
    return *passwords;
}

Task Passwords::Load() {
    const auto found = std::make_shared<std::optional<std::string>>();
    co_await worker.Queue([keyring = GetKeyring(), found] { *found = keyring->Get(kName); });
    // What was typed in meanwhile is newer.
    const Table kept = Dot::Object("", JSON::Parse(found->value_or("")));
    for (const auto& [account, password] : kept) {
        if (!passwords.Contains(account)) passwords.Set(account, password);
    }
}

void Passwords::Set(std::string_view account, std::string_view password) {
    passwords.Set(account, password);
    worker.Queue(
        [keyring = GetKeyring(), text = JSON::Stringify(passwords).value_or("")] { keyring->Set(kName, text); });
}

}  // namespace QZ::Lumox
