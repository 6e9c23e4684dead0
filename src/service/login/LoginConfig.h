#pragma once

#include "core/Names.h"

#include <memory>

namespace QZ::Lumox {

class LoginListener;

struct LoginConfig {
    std::shared_ptr<LoginListener> Listener;
};

}  // namespace QZ::Lumox
