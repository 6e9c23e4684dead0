#include "service/login/Passwords.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/device/Keyring.h"

namespace QZ::Lumox {

constexpr auto kName = "passwords";

Passwords& Passwords::Instance() {
    static Global<Passwords> passwords;
    return *passwords;
}

Task Passwords::Load() {
    const auto found = std::make_shared<std::optional<std::string>>();
    co_await worker.Queue([keyring = GetKeyring(), found] { *found = keyring->Get(kName).secret; });
    // A password that was entered in the meantime is newer.
    const Table kept = Dot::Object("", JSON::Parse(found->value_or("")));
    for (const auto& [account, password] : kept) {
        if (!passwords.Contains(account)) passwords.Set(account, password);
    }
}

/// Merges the passwords into the keyring, which may hold some that this run couldn't read.
static void Keep(Keyring& keyring, const std::string& newPasswords) {
    const Keyring::Lookup kept = keyring.Get(kName);
    if (kept.hasFailed) return LogWarning("The keyring can't be read, so the password is kept for this run only");
    Table all = Dot::Object("", JSON::Parse(kept.secret.value_or("")));
    const Table added = Dot::Object("", JSON::Parse(newPasswords));
    for (const auto& [account, password] : added) all.Set(account, password);
    keyring.Set(kName, JSON::Stringify(all).value());
}

void Passwords::Set(std::string_view account, std::string_view password) {
    passwords.Set(account, password);
    worker.Queue([keyring = GetKeyring(), text = JSON::Stringify(passwords).value_or("")] { Keep(*keyring, text); });
}

}  // namespace QZ::Lumox
