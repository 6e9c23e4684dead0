#pragma once

#include "core/Names.h"

#include <string>

namespace QZ::Lumox::Nonce {

/// 24 hexadecimal digits that no other request has.
std::string Generate();

}  // namespace QZ::Lumox::Nonce
