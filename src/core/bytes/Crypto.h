#pragma once

#include "core/Names.h"

#include <string>

namespace QZ::Crypto {

/// Bytes that nobody can guess, fit for keys and nonces.
std::string RandomBytes(size_t length);

}  // namespace QZ::Crypto
