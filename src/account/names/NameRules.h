#pragma once

#include <string_view>

namespace game {

/// True if the name isn't empty and only contains Chinese ideographs, Latin letters and digits.
bool IsNormalName(std::string_view name);

}  // namespace game
