/*
 * Keeps account passwords in a table in memory and copies them to the keyring as one JSON object
 * under a single name. Load adds what the keyring holds to the table; Set changes the table at
 * once and queues the write on the same worker that Load uses.
 */
#include "service/login/Passwords.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/device/Keyring.h"

namespace QZ::Lumox {

constexpr auto kName = "passwords";

Passwords& Passwords::Instance() {
    static Global<Passwords> passwords;
    return *passwords;
}

static Table ReadSecret(const std::optional<std::string>& secret) {
    return Dot::Object("", JSON::ParseOrNone(secret.value_or(""), "the keyring"));
}

Task Passwords::Load() {
    // Shared with the queued job, so the result still has a place if this coroutine ends first.
    const auto found = std::make_shared<Keyring::Lookup>();
    co_await worker.Queue([keyring = GetKeyring(), found] { *found = keyring->Get(kName); });
    isLoaded = !found->hasFailed;
    // A password that was entered in the meantime is newer.
    for (const auto& [account, password] : ReadSecret(found->secret)) {
        if (!passwords.Contains(account)) passwords.Set(account, password);
    }
}

/// Merges the passwords into the keyring, which may hold some that this run couldn't read.
static void Keep(Keyring& keyring, const std::string& newPasswords) {
    const Keyring::Lookup kept = keyring.Get(kName);
    // Writing after a failed read would replace the whole entry and lose the passwords already in
    // it.
    if (kept.hasFailed) return LogWarning("The keyring can't be read, so the password is kept for this run only");
    Table all = ReadSecret(kept.secret);
    const Table added = Dot::Object("", JSON::Parse(newPasswords));
    for (const auto& [account, password] : added) all.Set(account, password);
    keyring.Set(kName, JSON::Stringify(all).value());
}

void Passwords::Set(std::string_view account, std::string_view password) {
    passwords.Set(account, password);
    // The job gets the table as text, so it never touches the member that later calls change.
    worker.Queue([keyring = GetKeyring(), text = JSON::Stringify(passwords).value_or("")] { Keep(*keyring, text); });
}

}  // namespace QZ::Lumox
