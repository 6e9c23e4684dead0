#pragma once

#include "core/Names.h"

#include <memory>
#include <vector>

namespace QZ::Lumox {

class Authenticator;
class LoginListener;

struct LoginConfig {
    /// Tells the scene's objects, until the game has a listener of its own.
    std::shared_ptr<LoginListener> Listener = DefaultListener();
    /// Each makes one of its kind. The server says which of them it takes.
    std::vector<std::shared_ptr<Authenticator> (*)()> Authenticators = DefaultAuthenticators();

    static std::shared_ptr<LoginListener> DefaultListener();
    static decltype(Authenticators) DefaultAuthenticators();
};

}  // namespace QZ::Lumox
