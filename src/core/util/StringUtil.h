#pragma once

#include "core/Names.h"

#include <string>
#include <string_view>

namespace QZ::StringUtil {

/// The text as a key for telemetry and tuning: in lower case, without all but a to z, digits, "/" and "_".
std::string SafeKey(std::string_view src);

/// "Anna's", "James'"
std::string Possesive(std::string_view value);

}  // namespace QZ::StringUtil
