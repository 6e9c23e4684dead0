#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Value.h"

#include <string>

namespace QZ::Lumox {

/// A way to prove to the server who the player is. What it finds out goes to the server as the credentials.
class Authenticator : public Tracked {
public:
    /// How the server calls it.
    virtual std::string Name() const = 0;
    /// It remembers a player.
    virtual bool IsLoggedIn() const = 0;
    /// When several remember one, the highest wins.
    virtual int32_t Quailty() const = 0;

    /// Takes the server's settings for it. Answers with an error, or whether it can be used here.
    virtual void Init(const Value& initData, const Action<std::string, bool>& callback) = 0;
    /// Silently it only tells whom it remembers; else it may show screens. Answers with an error or the credentials, or
    /// with neither when it has none.
    virtual void Authenticate(bool silent, const Action<std::string, Value>& callback) = 0;
    /// Forgets the player.
    virtual void Logout() = 0;
};

}  // namespace QZ::Lumox
