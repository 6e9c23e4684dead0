#pragma once

#include "core/Names.h"

#include <string>

namespace QZ::Crypto {

/// Cryptographically secure random bytes, for keys and nonces.
std::string RandomBytes(size_t length);

}  // namespace QZ::Crypto
