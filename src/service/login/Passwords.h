#pragma once

#include "core/runtime/ThreadPool.h"
#include "engine/base/Value.h"
#include "engine/frame/Task.h"

#include <string>
#include <string_view>

namespace QZ::Lumox {

/// The passwords of the accounts on this device. Only the desktop's keyring keeps them: without one they are forgotten
/// when the program ends.
class Passwords {
public:
    static Passwords& Instance();

    /// Reads the keyring. Waits until the user has unlocked it.
    Task Load();
    /// True once the keyring was read, so that it also takes new passwords.
    bool IsLoaded() const { return isLoaded; }

    /// "" if there is none.
    std::string Get(std::string_view account) const { return passwords[account].ToText(); }
    void Set(std::string_view account, std::string_view password);

private:
    Table passwords;
    bool isLoaded = false;
    /// Talks to the keyring.
    ThreadPool worker{1};
};

}  // namespace QZ::Lumox
