#pragma once

#include "core/Names.h"

#include <string>

namespace QZ::Lumox::Nonce {

/// 24 hexadecimal digits, unique for each request.
std::string Generate();

}  // namespace QZ::Lumox::Nonce
