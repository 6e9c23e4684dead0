#pragma once

#include <memory>
#include <optional>
#include <string>

namespace engine {

/// Keeps secrets of this program where no other program and no copy of the disk can read them.
class Keyring {
public:
    struct Lookup {
        /// The keyring couldn't be asked or stayed locked: there may be a secret all the same.
        bool hasFailed = false;
        std::optional<std::string> secret;
    };

    virtual ~Keyring() = default;

    // Both may wait until the person has unlocked the keyring, so they belong on a Thread, which can end them.

    virtual Lookup Get(const std::string& name) = 0;
    /// False when the secret can't be kept.
    virtual bool Set(const std::string& name, const std::string& secret) = 0;
};

/// The desktop's. It keeps nothing where there is no such service. Tests put one of their own in its place.
std::shared_ptr<Keyring>& GetKeyring();

}  // namespace engine
