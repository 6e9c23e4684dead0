#pragma once

#include <string_view>

namespace engine {

/// The text without the white space at its ends.
std::string_view Trim(std::string_view text);

bool EqualsIgnoringCase(std::string_view a, std::string_view b);

}  // namespace engine
