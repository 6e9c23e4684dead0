#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Value.h"

#include <string>

namespace QZ::Lumox {

/// A login method, such as the device's id or a phone number. It supplies the credentials that are sent to the server.
class Authenticator : public Tracked {
public:
    /// The method's name on the server.
    virtual std::string Name() const = 0;
    /// True if it remembers a player.
    virtual bool IsLoggedIn() const = 0;
    /// Its priority when several methods remember a player; the highest one is used.
    virtual int32_t Quailty() const = 0;

    /// Takes the server's settings for it. Answers with an error, or whether it can be used here.
    virtual void Init(const Value& initData, const Action<std::string, bool>& callback) = 0;
    /// Calls back with the remembered player's credentials; unless it is silent, it may show login screens. Answers
    /// with an error or the credentials, or with neither when it has none.
    virtual void Authenticate(bool silent, const Action<std::string, Value>& callback) = 0;
    /// Forgets the player.
    virtual void Logout() = 0;
};

}  // namespace QZ::Lumox
